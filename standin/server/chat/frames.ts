/*
 * Puts a length before outgoing protobuf messages of two protocols and tells the protocols apart
 * again on the way in. Both builders fill in a partial message, encode it and pass the bytes to
 * `withLength`; `readFrame` undoes this and returns an object with either `chat` or `rtm` set, so
 * a caller can branch on which one is present.
 */
import { Communication } from '#/proto/rtm/chat/chat';
import { Communication as RtmCommunication, type CommunicationV1 } from '#/proto/rtm/v1/rtm';

const LENGTH_BYTES = 4;

export type ChatContent = Parameters<typeof Communication.fromPartial>[0];
export type RtmContent = Parameters<typeof CommunicationV1.fromPartial>[0];

export const chatFrame = (content: ChatContent) =>
  withLength(Communication.encode(Communication.fromPartial(content)).finish());

export const rtmFrame = (v1: RtmContent) =>
  withLength(RtmCommunication.encode(RtmCommunication.fromPartial({ v1 })).finish());

/** Two protocols share the socket; only a message of the chat protocol has a body beside its header. */
export function readFrame(
  frame: Buffer,
): { chat: Communication; rtm?: undefined } | { rtm: CommunicationV1; chat?: undefined } {
  const payload = frame.subarray(LENGTH_BYTES);
  // The size is tested first because `readUInt32BE` throws on fewer than four bytes. The number
  // counts the payload alone: 10 bytes of payload make a frame of 14.
  if (frame.length < LENGTH_BYTES || frame.readUInt32BE() !== payload.length) {
    throw new Error('The length of the frame is wrong');
  }
  const chat = Communication.decode(payload);
  const { header, ...bodies } = chat;
  // The frame carries no mark of its protocol, so the payload is read as chat first and decoded a
  // second time when this test fails.
  if (header && Object.values(bodies).some((body) => body !== undefined)) return { chat };
  const { v1 } = RtmCommunication.decode(payload);
  if (!v1) throw new Error('The frame belongs to neither protocol');
  return { rtm: v1 };
}

function withLength(payload: Uint8Array): Buffer {
  const length = Buffer.alloc(LENGTH_BYTES);
  length.writeUInt32BE(payload.length);
  return Buffer.concat([length, payload]);
}
