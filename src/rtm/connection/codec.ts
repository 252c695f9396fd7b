import {
  Communication as SocialCommunication,
  CommunicationType,
  type DeepPartial,
} from '#/proto/rtm/chat/chat';
import { Communication as RtmCommunication, type CommunicationV1, type ErrorV1 } from '#/proto/rtm/v1/rtm';
import type { ClientFactory, ConnectParams } from './ClientFactory';
import type { SocketClient } from './webSocket';

/** Two protocols share the connection; the mark tells whose message an item is. */
export type RtmItem = CommunicationV1 & { isRtm: true };
export type SocialItem = SocialCommunication & { isSocial: true };
export type RtmData = RtmItem | SocialItem;

export type OutgoingRtmItem = DeepPartial<CommunicationV1> & { isRtm: true };
export type OutgoingSocialItem = DeepPartial<SocialCommunication> & { isSocial: true };
export type OutgoingRtmData = OutgoingRtmItem | OutgoingSocialItem;

const LENGTH_BYTES = 4;

/** A frame: the length of the payload, most significant byte first, and the payload. */
export function lengthPrefix(payload: Uint8Array): Uint8Array<ArrayBuffer> {
  const frame = new Uint8Array(LENGTH_BYTES + payload.length);
  new DataView(frame.buffer).setUint32(0, payload.length);
  frame.set(payload, LENGTH_BYTES);
  return frame;
}

const bodyOfType: Readonly<Record<CommunicationType, keyof SocialCommunication>> = {
  [CommunicationType.LOGIN_REQUEST]: 'loginRequest',
  [CommunicationType.LOGIN_RESPONSE]: 'loginResponse',
  [CommunicationType.PUBLISH_TEXT_REQUEST]: 'publishTextRequest',
  [CommunicationType.PUBLISH_BINARY_REQUEST]: 'publishBinaryRequest',
  [CommunicationType.PUBLISH_RESPONSE]: 'publishResponse',
  [CommunicationType.CHANNEL_MESSAGE]: 'channelMessage',
  [CommunicationType.SUBSCRIBE_REQUEST]: 'subscribeRequest',
  [CommunicationType.SUBSCRIBE_RESPONSE]: 'subscribeResponse',
  [CommunicationType.UNSUBSCRIBE_REQUEST]: 'unsubscribeRequest',
  [CommunicationType.UNSUBSCRIBE_RESPONSE]: 'unsubscribeResponse',
  [CommunicationType.HISTORY_REQUEST]: 'historyRequest',
  [CommunicationType.HISTORY_RESPONSE]: 'historyResponse',
  [CommunicationType.LOGOUT_REQUEST]: 'logoutRequest',
};

/** Whether the message has the body that its header names. */
export function isValidSocialCommunication(message: DeepPartial<SocialCommunication>): boolean {
  const type = message.header?.type;
  return type !== undefined && Boolean(message[bodyOfType[type]]);
}

/** Throws when the item is not what its header says. */
export function encodeCommunicationMessage(item: OutgoingRtmData): Uint8Array<ArrayBuffer> {
  if ('isRtm' in item) {
    return lengthPrefix(RtmCommunication.encode(RtmCommunication.fromPartial({ v1: item })).finish());
  }
  if (!isValidSocialCommunication(item)) throw new Error('Mismatching request type in header');
  return lengthPrefix(SocialCommunication.encode(SocialCommunication.fromPartial(item)).finish());
}

function decode<T>(type: { decode: (payload: Uint8Array) => T }, payload: Uint8Array): T | undefined {
  try {
    return type.decode(payload);
  } catch {
    return undefined;
  }
}

/**
 * Gives nothing for a frame of neither protocol. The order matters: a frame of the RTM protocol never passes for one
 * of the chat protocol, but the reverse could happen.
 */
export function decodeCommunicationMessage(frame: Uint8Array): RtmData | undefined {
  const payload = frame.subarray(LENGTH_BYTES);
  const social = decode(SocialCommunication, payload);
  if (social && isValidSocialCommunication(social)) return { ...social, isSocial: true };
  const v1 = decode(RtmCommunication, payload)?.v1;
  const hasContent = v1 && Object.values(v1).some((member) => member !== undefined && member !== '');
  return hasContent ? { ...v1, isRtm: true } : undefined;
}

export function getErrorMessage(error: ErrorV1 | undefined, fallback: string): string {
  if (!error?.errorCode && !error?.errorMessage) return `Internal: ${fallback}`;
  return `${error.errorCode}: ${error.errorMessage}`;
}

export interface ItemClient {
  /** Tells whether the item has left. Throws when it cannot be encoded. */
  sendData: (item: OutgoingRtmData) => boolean;
}

/** Turns frames into items and back. Frames that are no messages are dropped. */
export function rtmProtobufFactory(
  factory: ClientFactory<ConnectParams<Uint8Array>, SocketClient>,
): ClientFactory<ConnectParams<RtmData>, ItemClient> {
  return async (params) => {
    const { sendData } = await factory({
      ...params,
      receiveData: (frame) => {
        const item = decodeCommunicationMessage(frame);
        if (item) params.receiveData(item);
      },
    });
    return { sendData: (item) => sendData(encodeCommunicationMessage(item)) };
  };
}
