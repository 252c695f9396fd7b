/*
 * Builds messages for tests from one number, which gives the id, the time and the text, so that
 * rising numbers yield messages in order of time.
 */
import { PlayerNetworkId } from '#/data/playerIdentity';
import { MessageType } from '#/proto/rtm/v1/rtm';
import { QuickMessageKey } from '#/rtm/stores/quickMessageVocabulary';
import type { TovakMessage } from '../messages/TovakMessage';

/** A received free text, a minute after the one whose number precedes its own. */
export function aMessage(number: number, rest: Partial<TovakMessage> = {}): TovakMessage {
  // Both player ids derive from this: 'me' if isReceived is false, 'ann' if it is true or left
  // out. As rest is spread last, overriding orvelPlayerId alone leaves tovakPlayerId as built
  // here.
  const orvelPlayerId = rest.isReceived === false ? 'me' : 'ann';
  return {
    id: String(number),
    channelId: 'channel',
    isReceived: true,
    messageCreatedMs: Date.UTC(2026, 0, 1) + number * 60_000,
    messageType: MessageType.REGULAR_MESSAGE,
    quickMessageKey: QuickMessageKey.FREEFORM,
    freeFormMessage: `Message ${number}`,
    productId: 'veldra',
    orvelPlayerId,
    tovakPlayerId: `ORVEL|${orvelPlayerId}|ORVEL`,
    counterPartPlayerNetworkId: PlayerNetworkId.Orvel,
    ...rest,
  };
}
