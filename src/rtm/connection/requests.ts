/*
 * Adds requests with replies to a connection that can only send and receive items. A request gets
 * an id, is sent and then waits in pending until an item with that id arrives, its time runs out
 * or the lifetime ends, and whichever comes first settles it. The pending requests and the silence
 * timer belong to one connection, while the id counter is shared by the connections of one
 * factory.
 */
import { type CommunicationType, type Communication, type DeepPartial } from '#/proto/rtm/chat/chat';
import type { CommunicationV1 } from '#/proto/rtm/v1/rtm';
import { type ClientFactory, CONNECTION_LOST, type ConnectParams, NotSentError } from './ClientFactory';
import {
  getErrorMessage,
  type ItemClient,
  type OutgoingRtmData,
  type RtmData,
  type RtmItem,
  type SocialItem,
} from './codec';

export const TIMEOUT_ERROR_MESSAGE = 'timeout waiting for request';

/** When nothing at all has come for so long after a request, the connection only seems to stand. */
const SILENCE_MS = 20_000;

export interface RequestClient extends ItemClient {
  /** Sends one body and waits for its reply, at most `timeout` milliseconds. */
  rtmRequest: (body: DeepPartial<CommunicationV1>, timeout: number) => Promise<RtmItem>;
  socialRequest: (
    type: CommunicationType,
    body: DeepPartial<Communication>,
    timeout: number,
  ) => Promise<SocialItem>;
}

interface PendingRequest {
  respond: (item: RtmData) => void;
  fail: (message: string) => void;
}

export function getMessageRequestId(item: RtmData | OutgoingRtmData): string | undefined {
  return 'isRtm' in item ? item.requestId : item.header?.requestId;
}

/**
 * Returns a copy. A social header is built anew from its type and the id, so nothing else in it is
 * kept.
 */
export function addRequestIdToMessage(requestId: string, item: OutgoingRtmData): OutgoingRtmData {
  if ('isRtm' in item) return { ...item, requestId };
  return { ...item, header: { type: item.header?.type, requestId } };
}

/** Matches replies with requests. Everything else goes on up. Request ids are never used again, on no connection. */
export function rtmConnectionFactory(
  factory: ClientFactory<ConnectParams<RtmData>, ItemClient>,
): ClientFactory<ConnectParams<RtmData>, RequestClient> {
  let requestCount = 0;
  const nextRequestId = () => String(requestCount++);

  return async (params) => {
    const { lifetime, reconnect, receiveData } = params;
    const pending = new Map<string, PendingRequest>();
    let silence: ReturnType<typeof setTimeout> | undefined;
    // Open requests fail as soon as the connection ends, without waiting for their own timeouts.
    // Each failure deletes its entry during the loop, which a Map allows.
    lifetime.addDisposer(() => {
      clearTimeout(silence);
      for (const request of pending.values()) request.fail(CONNECTION_LOST);
    });

    const client = await factory({
      ...params,
      receiveData: (item) => {
        // Any item shows that the connection is alive, not just a reply. The watch begins again
        // with the next social request.
        clearTimeout(silence);
        silence = undefined;
        // Ids are '0', '1' and so on, so an item without one finds no request and goes on up.
        const request = pending.get(getMessageRequestId(item) ?? '');
        if (request) request.respond(item);
        else receiveData(item);
      },
    });

    const request = (item: OutgoingRtmData, timeout: number) =>
      new Promise<RtmData>((resolve, reject) => {
        const requestId = nextRequestId();
        // Inside the promise's executor a throw becomes a rejection. It comes before the timer and
        // the entry in pending exist, so there is nothing to undo.
        if (!client.sendData(addRequestIdToMessage(requestId, item))) throw new NotSentError();
        const settle = () => {
          clearTimeout(timer);
          pending.delete(requestId);
        };
        const fail = (message: string) => {
          settle();
          reject(new Error(message));
        };
        const respond = (reply: RtmData) => {
          settle();
          resolve(reply);
        };
        // Running out of time fails this request alone; the connection stays.
        const timer = setTimeout(() => fail(TIMEOUT_ERROR_MESSAGE), timeout);
        pending.set(requestId, { respond, fail });
      });

    return {
      // Nobody waits for this id, so a reply to it goes on up like any other item.
      sendData: (item) => client.sendData(addRequestIdToMessage(nextRequestId(), item)),
      rtmRequest: async (body, timeout) => {
        const reply = await request({ ...body, isRtm: true }, timeout);
        if ('isRtm' in reply) return reply;
        throw new Error('Expected an RTM response');
      },
      socialRequest: async (type, body, timeout) => {
        // Only these are sure to be answered: nothing says so of typing.
        silence ??= setTimeout(() => reconnect(new Error(TIMEOUT_ERROR_MESSAGE)), SILENCE_MS);
        const reply = await request({ ...body, header: { type }, isSocial: true }, timeout);
        if ('isSocial' in reply) return reply;
        // The service may answer with an RTM error under the same id, and its code and text then
        // become the message, such as 'E1: no'.
        throw new Error(getErrorMessage(reply.error, 'Expected a social response'));
      },
    };
  };
}
