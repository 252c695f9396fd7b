import {
  batchGetPlayerCardsResponse,
  type errorDetail,
  type PlayerCard,
  PlayerPersona,
} from '#/bridge/socialGraph';
import type { Infer } from '#/schema/t';
import type { BaseStream } from '#/streams/BaseStream';
import { TransformedStream } from '#/streams/TransformedStream';
import { ValidatedStream } from '#/streams/ValidatedStream';
import {
  hexToStringInt,
  PlayerNetworkId,
  stripPlatformIdSuffixFromDisplayName,
  toTovakPlayerId,
  transformPlayerNetworkIdString,
} from '../playerIdentity';

/** One persona of one account, as lists show it. */
export interface PlayerInfo {
  orvelPlayerId: string;
  playerNetworkId: PlayerNetworkId;
  tovakPlayerId: string;
  personaId?: string;
  /** When the persona last signed in, in seconds since the epoch. */
  lastAuthDate?: number;
  firstPartyPlayerId?: string;
  displayName: string;
  /** For sorting and search. */
  displayNameLowerCase: string;
  avatarUrls?: { small?: string; medium?: string };
  /** Why the account's card could not be given. */
  errorDetail?: Infer<typeof errorDetail>;
}

function toFirstPartyPlayerId(uid: string | undefined, network: PlayerNetworkId): string | undefined {
  if (network !== PlayerNetworkId.Nintendo) return uid;
  // A prefix, a colon and a hexadecimal number; some come without the prefix.
  return uid ? hexToStringInt(uid.split(':')[1] || uid) : undefined;
}

/** The records of one card: its personas, then its error, when it has one. */
export function transformToPlayerInfoList(card: PlayerCard): PlayerInfo[] {
  const orvelPlayerId = card.playerId.id;
  const [small, medium] = (card.avatarUrls ?? []).map(({ value }) => value);

  const complete = card.personas.filter((persona) => PlayerPersona.validate(persona));
  const personas = complete.map((persona): PlayerInfo => {
    const playerNetworkId = transformPlayerNetworkIdString(persona.playerNetworkId);
    const displayName = stripPlatformIdSuffixFromDisplayName(persona.displayName.value, playerNetworkId);
    return {
      orvelPlayerId,
      playerNetworkId,
      tovakPlayerId: toTovakPlayerId({ orvelPlayerId, playerNetworkId }),
      personaId: persona.personaId.id,
      lastAuthDate: persona.lastAuthDate?.seconds,
      firstPartyPlayerId: toFirstPartyPlayerId(persona.firstPartyUid?.value, playerNetworkId),
      displayName,
      displayNameLowerCase: displayName.toLowerCase(),
      avatarUrls: { small, medium },
    };
  });
  if (!card.errorDetail) return personas;

  const playerNetworkId = PlayerNetworkId.Orvel;
  const tovakPlayerId = toTovakPlayerId({ orvelPlayerId, playerNetworkId });
  const { errorDetail } = card;
  return [
    ...personas,
    { orvelPlayerId, playerNetworkId, tovakPlayerId, displayName: '', displayNameLowerCase: '', errorDetail },
  ];
}

export function transformToPlayerInfoStream(cards: BaseStream<unknown>): BaseStream<PlayerInfo> {
  const valid = new ValidatedStream(cards, batchGetPlayerCardsResponse);
  return new TransformedStream(valid, (card, stream) => {
    for (const playerInfo of transformToPlayerInfoList(card)) stream.data.trigger(playerInfo);
  });
}
