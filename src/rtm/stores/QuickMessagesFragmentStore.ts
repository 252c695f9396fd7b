import { autorun } from 'mobx';
import type { Disposer } from '#/base/Disposers';
import { SingletonFragmentStore } from '#/data/fragments/SingletonFragmentStore';
import { DevicePlatformId } from '#/data/playerIdentity';
import { MobileProductId } from '#/device/productIds';
import { operatingSystem } from '#/platform/operatingSystem';
import { signInState, type Tolva, untrackedContext, whenTruthy } from '#/state';
import { NotSentError } from '../connection/ClientFactory';
import type { RtmItem } from '../connection/codec';
import { type MessagePropertyBag, MessageType } from '../conversations/ConversationMessage';
import type { QmConversationManager } from '../conversations/QmConversationManager';
import type { RtmSession } from '../conversations/quickMessageFactory';

const ownDevicePlatformId = operatingSystem === 'ios' ? DevicePlatformId.Ios : DevicePlatformId.Android;

const SIGNED_OUT = 'The sign-in ended before there was a connection';

/** The one-to-one conversations of the current connection. Players are named by their publisher account ids. */
export class QuickMessagesFragmentStore extends SingletonFragmentStore<QmConversationManager> {
  /** The latest message to each player. */
  private readonly deliveries = new Map<string, Promise<void>>();

  constructor(tolva: Tolva) {
    super(tolva, { debugName: 'QuickMessages', isAskedAgain: false });
  }

  /** Follows the connection until the returned function is called. */
  init(chatManagers: SingletonFragmentStore<RtmSession>): Disposer {
    return autorun(() => {
      const { data, loading, error, uninitialized } = chatManagers.get();
      this.get().update({ data: data?.conversationManager, loading, error, uninitialized });
    });
  }

  /**
   * Waits for a connection when there is none, and for the messages that were written to the player before. Resolves
   * once the service has taken the message.
   */
  sendMessage(
    playerId: string,
    keyOrText: string,
    messageType: MessageType,
    receiverPlayerNetworkId: string,
    receiverDevicePlatformId: string,
    ownPlayerNetworkId: string,
    propertyBag: MessagePropertyBag = {},
  ): Promise<void> {
    const message = {
      ...(messageType === MessageType.QUICK_MESSAGE ? { stringId: keyOrText } : { text: keyOrText }),
      messageType,
      messageContext: {
        receiverDevicePlatformId: { id: receiverDevicePlatformId },
        receiverPlayerNetworkId: { id: receiverPlayerNetworkId },
        senderDevicePlatformId: { id: ownDevicePlatformId },
        senderPlayerNetworkId: { id: ownPlayerNetworkId },
        senderProductId: { id: MobileProductId },
      },
      propertyBag,
    };
    const isSignedIn = this.tolva.get(signInState).hold();
    const send = () => this.withConnection((manager) => manager.sendMessage(playerId, message), isSignedIn);
    const delivery = (this.deliveries.get(playerId) ?? Promise.resolve()).then(send, send);
    this.deliveries.set(playerId, delivery);
    return delivery;
  }

  /** Tells the service up to when the user has read: now, or the given mark, which leaves the unread count alone. */
  async setReadTimestamp(playerId: string, force = false, mark?: Date): Promise<RtmItem | undefined> {
    const previous = this.getManager();
    if (!previous) return undefined;
    const reply = await this.withConnection((manager) => manager.setReadTimestamp(playerId, force, mark));
    const current = this.getManager();
    if (mark && current !== previous) {
      // A new connection's conversation still counts what was read on the lost one.
      const latest = untrackedContext(() => current?.getConversation(playerId)?.latestMessage);
      if (latest && new Date(latest.timestamp) <= mark) current?.clearUnreadMessages(playerId);
    }
    return reply;
  }

  clearUnreadMessages(playerId: string): void {
    this.getManager()?.clearUnreadMessages(playerId);
  }

  setTyping(playerId: string): Promise<void> | undefined {
    return this.getManager()?.setTyping(playerId);
  }

  /** Tries again only what has not left the phone: anything else the service may have got. */
  private async withConnection<T>(
    act: (manager: QmConversationManager) => Promise<T>,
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

  private getManager(): QmConversationManager | undefined {
    return untrackedContext(() => this.get().data);
  }

  /** After a drop, the manager of the lost connection stays to be read, but can send nothing. */
  private waitForManager(): Promise<QmConversationManager> {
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
