/*
 * Serves one socket of a chat client: it decodes each frame, answers requests of either protocol,
 * and passes on events from the world. A login ties the socket to a player and starts the
 * listening; until then, requests that need a player are refused. Everything sent goes through the
 * desk, which may hold it back. Refusals become answers, while any other error ends the
 * connection.
 */
import type { WebSocket } from 'ws';
import { stopAll } from '#/base/Disposers';
import { GrpcStatus } from '#/net/GrpcError';
import { CommunicationType, type Communication } from '#/proto/rtm/chat/chat';
import type { CommunicationV1 } from '#/proto/rtm/v1/rtm';
import type { ChannelEvent } from '../world/channels';
import { Refusal } from '../world/refusal';
import { TooManySessions, type ChatDesk } from './ChatDesk';
import { chatFrame, readFrame, rtmFrame, type ChatContent, type RtmContent } from './frames';
import {
  channelRecord,
  chatInvite,
  groupInvite,
  membershipRecord,
  messageRecord,
  playerInfo,
  typingRecord,
} from './records';

export type ChatRequest = keyof Omit<CommunicationV1, 'requestId'> | keyof Omit<Communication, 'header'>;

/** One device's line to the chat, in both of the socket's protocols. */
export class ChatConnection {
  /**
   * Unset until a login succeeds; a refused login leaves it as it was.
   */
  private player?: string;
  /**
   * Does nothing at first, so it can be called before any login.
   */
  private stopListening = () => {};
  /**
   * Channel ids whose events this device wants. They belong to the connection, not to the session,
   * so a device that resumes a session on a new socket has to subscribe again.
   */
  private readonly subscriptions = new Set<string>();

  constructor(
    private readonly socket: WebSocket,
    private readonly desk: ChatDesk,
  ) {
    socket.on('message', (frame: Buffer) => this.receive(frame));
    // The desk only detaches the connection; the session stays and can be resumed with its key.
    socket.on('close', () => {
      this.stopListening();
      desk.leave(this);
    });
  }

  /**
   * The desk gets the player as known at this moment. Before a login that is undefined, so a hold
   * on a named player does not delay the frame.
   */
  send(frame: Buffer): void {
    this.desk.deliver(this.player, () => this.socket.send(frame));
  }

  /**
   * Without a code the socket is cut with no closing handshake, and the client sees 1006, as after
   * a broken cable.
   */
  close(code?: number): void {
    if (code === undefined) this.socket.terminate();
    else this.socket.close(code);
  }

  /**
   * The last catch for both protocols. What gets here is a frame that cannot be read or an error
   * that is no refusal, and neither has an answer to send.
   */
  private receive(frame: Buffer): void {
    try {
      const message = readFrame(frame);
      if (message.rtm) this.answerRtm(message.rtm);
      else this.answerChat(message.chat);
    } catch (error) {
      console.warn(`Dropped a chat connection: ${String(error)}`);
      this.close();
    }
  }

  /**
   * The request id is split off so that the rest holds nothing but requests, which the lookup of
   * the request's name relies on.
   */
  private answerRtm({ requestId, ...requests }: CommunicationV1): void {
    // Nobody waits for an answer to a heartbeat.
    if (requests.heartbeat) return;
    let answer: RtmContent;
    try {
      // Comes before the request is carried out, so a refused request changes nothing.
      this.requireWelcome(requests);
      answer = this.manage(requests);
    } catch (error) {
      answer = { error: describe(error) };
    }
    this.send(rtmFrame({ requestId, ...answer }));
  }

  /** Sessions and channels. */
  private manage(requests: Omit<CommunicationV1, 'requestId'>): RtmContent {
    const { channels, groups } = this.desk.world;
    // The login must succeed before the player is set. The answer is sent after that, so a hold on
    // this player already applies to it.
    if (requests.loginRequestV3) {
      const { playerId, sessionKey } = this.desk.logIn(this, requests.loginRequestV3);
      this.player = playerId;
      // A second login on the same socket would otherwise leave the first listeners running, and
      // events would arrive twice.
      this.stopListening();
      this.stopListening = stopAll(
        channels.onEvent(playerId, (event) => this.tell(event)),
        groups.onInvitation(playerId, (invitation) =>
          this.send(rtmFrame({ notification: groupInvite(this.desk.world, invitation) })),
        ),
      );
      return { success: { loginV3Response: { sessionKey } } };
    }
    if (requests.chatChannelsRequestV2) {
      const { channelTypes } = requests.chatChannelsRequestV2;
      const records = channels
        .channelsOf(this.playerId)
        .map((channel) => channelRecord(this.desk.world, this.playerId, channel));
      // Filters by the types asked for; an empty list of types therefore gives no channels.
      return { chatChannels: { channels: records.filter(({ type }) => channelTypes.includes(type)) } };
    }
    if (requests.chatInitiate) {
      const otherIds = requests.chatInitiate.players.map(({ playerId }) => playerId);
      const channel = channels.open(this.playerId, otherIds);
      return {
        success: { chatInitiateSuccess: { channel: channelRecord(this.desk.world, this.playerId, channel) } },
      };
    }
    if (requests.chatMembersRequest) {
      // Only the first id is answered, even if several are sent.
      const channelId = requests.chatMembersRequest.channelId[0] ?? '';
      const { members } = channels.channel(this.playerId, channelId);
      const players = [...members].map((member) => playerInfo(this.desk.world, member));
      return { chatMembers: { channelId, totalMemberCount: members.size, players } };
    }
    if (requests.chatTypingEventRequest) {
      channels.type(this.playerId, requests.chatTypingEventRequest.channelId);
      return { success: {} };
    }
    if (requests.chatChannelUpdate) {
      const { channelId, lastReadTimestamp } = requests.chatChannelUpdate;
      const time = Date.parse(lastReadTimestamp);
      // A mark that cannot be parsed is refused here, so NaN never reaches the channel's read
      // time.
      if (Number.isNaN(time)) throw new Refusal(GrpcStatus.INVALID_ARGUMENT, 'The read mark is no time');
      channels.markRead(this.playerId, channelId, time);
      return { success: {} };
    }
    // Reached when none of the requests above is present. The client gets this as an error and
    // keeps its connection, unlike in the other protocol.
    throw new Refusal(GrpcStatus.UNIMPLEMENTED, `${nameOf(requests)} is not served`);
  }

  private answerChat({ header, ...requests }: Communication): void {
    // Wraps each request alike: it checks the welcome, runs the action, and puts the result or the
    // refusal under the given key with the request's own id. The action is passed as a function so
    // that its refusals are caught here.
    const answer = (type: CommunicationType, body: keyof ChatContent, act: () => object) => {
      let result: object;
      try {
        this.requireWelcome(requests);
        result = { success: true, ...act() };
      } catch (error) {
        result = { success: false, ...describe(error) };
      }
      this.send(chatFrame({ header: { type, requestId: header?.requestId }, [body]: result }));
    };
    const { channels } = this.desk.world;
    const { publishTextRequest, subscribeRequest, historyRequest } = requests;
    if (publishTextRequest) {
      answer(CommunicationType.PUBLISH_RESPONSE, 'publishResponse', () => {
        const { channelId, chatProperties, ...words } = publishTextRequest;
        // Passes on all other fields of the request as they came; just the properties change their
        // name.
        const message = channels.publish(this.playerId, channelId, {
          ...words,
          chatPropertyBag: chatProperties,
        });
        return { messageId: message.id, timestamp: new Date(message.time).toISOString() };
      });
    } else if (subscribeRequest) {
      answer(CommunicationType.SUBSCRIBE_RESPONSE, 'subscribeResponse', () => {
        // Looks the channel up as this player first, so a refusal leaves no subscription behind.
        const { id } = channels.channel(this.playerId, subscribeRequest.channelId);
        this.subscriptions.add(id);
        return { channelId: id };
      });
    } else if (historyRequest) {
      answer(CommunicationType.HISTORY_RESPONSE, 'historyResponse', () => {
        const { id, messages } = channels.channel(this.playerId, historyRequest.channelId);
        // Newest first, from a reversed copy, so the stored order stays. A count of 0 gives an
        // empty list, not the whole history.
        const newest = messages.toReversed().slice(0, historyRequest.recordCount);
        return { channelId: id, messages: newest.map((message) => messageRecord(this.desk.world, message)) };
      });
    } else {
      // Thrown outside the wrapper, so it ends the connection instead of being answered.
      throw new Error(`${nameOf(requests)} is not served`);
    }
  }

  /**
   * An opened channel is announced without a subscription, as nobody can have subscribed to it
   * yet. Other events need one, except a change to the player's own membership: someone who just
   * joined cannot have subscribed before.
   */
  private tell(event: ChannelEvent): void {
    if (event.type === 'opened') {
      this.send(rtmFrame({ notification: chatInvite(event.channel, event.by) }));
      return;
    }
    const content = this.recordOf(event);
    const isOwnChange = event.type === 'membership' && event.playerId === this.player;
    if (isOwnChange || this.subscriptions.has(content.channelId ?? '')) {
      this.send(chatFrame({ header: { type: CommunicationType.CHANNEL_MESSAGE }, channelMessage: content }));
    }
  }

  private recordOf(event: Exclude<ChannelEvent, { type: 'opened' }>) {
    switch (event.type) {
      case 'message':
        return messageRecord(this.desk.world, event.message);
      case 'typing':
        return typingRecord(event);
      case 'membership':
        return membershipRecord(event);
    }
  }

  /**
   * Reading this is the login check: a request that uses it is refused with UNAUTHENTICATED when
   * no player is set.
   */
  private get playerId(): string {
    if (this.player === undefined) throw new Refusal(GrpcStatus.UNAUTHENTICATED, 'Nobody is logged in');
    return this.player;
  }

  /**
   * Lets the desk turn down a request by its name, logins included; for a first login the player
   * is still undefined.
   */
  private requireWelcome(requests: object): void {
    const reason = this.desk.refusal(nameOf(requests), this.player);
    if (reason !== undefined) throw new Refusal(GrpcStatus.UNAVAILABLE, reason);
  }
}

/** A message holds one request. */
function nameOf(requests: object): ChatRequest {
  // Fields that are present but undefined are skipped, and an empty message is called "nothing".
  const [name] = Object.entries(requests).find(([, request]) => request !== undefined) ?? ['nothing'];
  return name as ChatRequest;
}

/**
 * Rethrows whatever is no refusal, so that programming errors are not disguised as answers. The
 * status is sent by name, such as "PERMISSION_DENIED", and a login over the limit also lists the
 * sessions that could be given up.
 */
function describe(error: unknown) {
  if (!(error instanceof Refusal)) throw error;
  return {
    errorCode: GrpcStatus[error.status],
    errorMessage: error.message,
    ...(error instanceof TooManySessions && { loginError: { connectedSessions: error.connectedSessions } }),
  };
}
