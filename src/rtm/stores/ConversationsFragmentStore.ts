import { toError } from '#/base/toError';
import { keepTrying } from '#/data/askAgain';
import { SingletonFragmentStore } from '#/data/fragments/SingletonFragmentStore';
import { DevicePlatformId } from '#/data/playerIdentity';
import { MobileProductId } from '#/device/productIds';
import { operatingSystem } from '#/platform/operatingSystem';
import { signInState, type Tolva, untrackedContext, whenTruthy } from '#/state';
import { CONNECTION_LOST, NotSentError } from '../connection/ClientFactory';
import type { RtmItem } from '../connection/codec';
import { TIMEOUT_ERROR_MESSAGE } from '../connection/requests';
import {
  type ConversationMessage,
  type MessagePropertyBag,
  MessageType,
  type OutgoingMessage,
} from '../conversations/ConversationMessage';
import type { BaseConversation } from '../conversations/BaseConversation';
import type { BaseConversationManager } from '../conversations/BaseConversationManager';

const ownDevicePlatformId = operatingSystem === 'ios' ? DevicePlatformId.Ios : DevicePlatformId.Android;

/** How long what a slow service hasn't answered may still turn up. */
const LATE_MS = 20_000;

/** Others may have written since a message whose answer was lost. */
const RECENT_MESSAGES = 50;

const SIGNED_OUT = 'The sign-in ended before there was a connection';

interface MessageToSend {
  /** Free text, or the key of a quick message. */
  keyOrText: string;
  messageType: MessageType;
  propertyBag?: MessagePropertyBag;
  ownPlayerNetworkId: string;
  /** Where the other player plays. Messages to groups name none. */
  receiver?: { playerNetworkId: string; devicePlatformId: string };
}

const saysTheSame = (one: ConversationMessage, other: OutgoingMessage) =>
  one.textStringId === other.stringId &&
  one.text === other.text &&
  one.propertyBag.attachments === other.propertyBag.attachments;

const isWithoutAnswer = (error: unknown) =>
  error instanceof NotSentError || [CONNECTION_LOST, TIMEOUT_ERROR_MESSAGE].includes(toError(error).message);

/** The conversations of one kind on the current connection, each found by the key that its manager knows it by. */
export abstract class ConversationsFragmentStore<
  Manager extends BaseConversationManager<BaseConversation>,
> extends SingletonFragmentStore<Manager> {
  /** The latest message to each conversation. */
  private readonly deliveries = new Map<string, Promise<void>>();

  constructor(tolva: Tolva, debugName: string) {
    super(tolva, { debugName, isAskedAgain: false });
    // The next user waits for nothing that this one was sending.
    tolva.get(signInState).onEnd(() => this.deliveries.clear());
  }

  /**
   * Waits for a connection when there is none, and for what was written there before. Resolves once the service has
   * taken the message.
   */
  sendMessage(key: string, outgoing: MessageToSend): Promise<void> {
    const { keyOrText, messageType, ownPlayerNetworkId, receiver, propertyBag = {} } = outgoing;
    const message = {
      ...(messageType === MessageType.QUICK_MESSAGE ? { stringId: keyOrText } : { text: keyOrText }),
      messageType,
      messageContext: {
        ...(receiver && {
          receiverPlayerNetworkId: { id: receiver.playerNetworkId },
          receiverDevicePlatformId: { id: receiver.devicePlatformId },
        }),
        senderDevicePlatformId: { id: ownDevicePlatformId },
        senderPlayerNetworkId: { id: ownPlayerNetworkId },
        senderProductId: { id: MobileProductId },
      },
      propertyBag,
    };
    const isSignedIn = this.tolva.get(signInState).hold();
    const send = () =>
      this.withConnection((manager) => this.send(manager, key, message, isSignedIn), isSignedIn);
    const delivery = (this.deliveries.get(key) ?? Promise.resolve()).then(send, send);
    this.deliveries.set(key, delivery);
    return delivery;
  }

  /** A message without an answer has only failed if it doesn't turn up in its conversation either. */
  private async send(
    manager: Manager,
    key: string,
    message: OutgoingMessage,
    isSignedIn: () => boolean,
  ): Promise<void> {
    const find = () => this.get().data?.getConversation(key);
    const sentAfter = untrackedContext(() => find()?.latestMessage?.timestamp ?? '');
    try {
      await manager.sendMessage(key, message);
    } catch (error) {
      if (error instanceof NotSentError || !isWithoutAnswer(error)) throw error;
      const turnsUp = (isThere: () => boolean | undefined) =>
        whenTruthy.promise(isThere, { timeout: LATE_MS }).catch(() => {
          throw error;
        });
      if (untrackedContext(find)) {
        const isThisOne = (other: ConversationMessage) =>
          other.fromPlayerId === manager.myPlayerId &&
          other.timestamp > sentAfter &&
          saysTheSame(other, message);
        await turnsUp(() => find()?.messageFragment.data?.some(isThisOne)).catch(async () => {
          const recent = await this.fetchRecentMessages(key, isSignedIn);
          if (!recent.some(isThisOne)) throw error;
        });
        return;
      }
      // It was the conversation that didn't open in time: nothing has been said in it.
      if (toError(error).message === TIMEOUT_ERROR_MESSAGE)
        await turnsUp(() => find()?.messageFragment.data !== undefined);
      throw new NotSentError();
    }
  }

  /** As the service has them, however long it takes to reach it; nothing once it refuses, or the conversation or the sign-in has ended. */
  private async fetchRecentMessages(
    key: string,
    isSignedIn: () => boolean,
  ): Promise<readonly ConversationMessage[]> {
    let messages: readonly ConversationMessage[] = [];
    const fetch = async () => {
      const manager = await this.waitForManager().catch(() => undefined);
      const conversation = untrackedContext(() => manager?.getConversation(key));
      if (!manager || !conversation) return manager !== undefined;
      try {
        messages = await manager.getLatestMessages(conversation.channelId, RECENT_MESSAGES);
        return true;
      } catch (error) {
        return !isWithoutAnswer(error);
      }
    };
    await keepTrying(this.tolva, isSignedIn, fetch, true);
    return messages;
  }

  /** Up to when the user can have read by now. */
  getReadMark(key: string): Date | undefined {
    return untrackedContext(() => this.get().data?.getConversation(key)?.readMark);
  }

  /** Tells the service up to when the user has read: now, or the given mark, which leaves the unread count alone. */
  async setReadTimestamp(key: string, force = false, mark?: Date): Promise<RtmItem | undefined> {
    if (!this.getManager()) return undefined;
    return this.withConnection((manager) => manager.setReadTimestamp(key, force, mark));
  }

  clearUnreadMessages(key: string): void {
    this.getManager()?.clearUnreadMessages(key);
  }

  /** Tries again only what has not left the phone: anything else the service may have got. */
  private async withConnection<T>(
    act: (manager: Manager) => Promise<T>,
    isSignedIn = this.tolva.get(signInState).hold(),
  ): Promise<T> {
    while (isSignedIn()) {
      const manager = await this.waitForManager();
      try {
        return await act(manager);
      } catch (error) {
        if (!(error instanceof NotSentError)) throw error;
      }
    }
    throw new Error(SIGNED_OUT);
  }

  protected getManager(): Manager | undefined {
    return untrackedContext(() => this.get().data);
  }

  /** After a drop, the manager of the lost connection stays to be read, but can send nothing. */
  protected waitForManager(): Promise<Manager> {
    return new Promise((resolve, reject) => {
      const unsubscribe = this.tolva.get(signInState).onEnd(() => {
        stopWaiting();
        reject(new Error(SIGNED_OUT));
      });
      const stopWaiting = whenTruthy(
        () => {
          const { loading, data, error } = this.get();
          return loading ? undefined : (data ?? error);
        },
        (outcome) => {
          unsubscribe();
          if (outcome instanceof Error) reject(outcome);
          else resolve(outcome);
        },
      );
    });
  }
}
