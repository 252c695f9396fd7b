import { autorun } from 'mobx';
import type { Disposer } from '#/base/Disposers';
import { SingletonFragmentStore } from '#/data/fragments/SingletonFragmentStore';
import { DevicePlatformId } from '#/data/playerIdentity';
import { MobileProductId } from '#/device/productIds';
import { operatingSystem } from '#/platform/operatingSystem';
import { signInState, type Tolva, untrackedContext, whenTruthy } from '#/state';
import type { RtmItem } from '../connection/codec';
import { type MessagePropertyBag, MessageType } from '../conversations/ConversationMessage';
import type { QmConversationManager } from '../conversations/QmConversationManager';
import type { RtmSession } from './RtmSession';

const ownDevicePlatformId = operatingSystem === 'ios' ? DevicePlatformId.Ios : DevicePlatformId.Android;

/** The one-to-one conversations of the current connection. Players are named by their publisher account ids. */
export class QuickMessagesFragmentStore extends SingletonFragmentStore<QmConversationManager> {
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

  /** Waits for a connection when there is none. Resolves once the service has taken the message. */
  async sendMessage(
    playerId: string,
    keyOrText: string,
    messageType: MessageType,
    receiverPlayerNetworkId: string,
    receiverDevicePlatformId: string,
    ownPlayerNetworkId: string,
    propertyBag: MessagePropertyBag = {},
  ): Promise<void> {
    const manager = await this.waitForManager();
    await manager.sendMessage(playerId, {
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
    });
  }

  /** Tells the service up to when the user has read: now, or the given mark, which leaves the unread count alone. */
  setReadTimestamp(playerId: string, force = false, mark?: Date): Promise<RtmItem | undefined> | undefined {
    return this.getManager()?.setReadTimestamp(playerId, force, mark);
  }

  clearUnreadMessages(playerId: string): void {
    this.getManager()?.clearUnreadMessages(playerId);
  }

  setTyping(playerId: string): Promise<void> | undefined {
    return this.getManager()?.setTyping(playerId);
  }

  /** Shows again that a connection is awaited, after an error or an end that the return to the app makes good. */
  syncLoadingState(): void {
    const isMissing = this.getManager() === undefined;
    this.updateFragments([this.get()], { loading: isMissing, uninitialized: isMissing, error: undefined });
  }

  private getManager(): QmConversationManager | undefined {
    return untrackedContext(() => this.get().data);
  }

  /** After a drop, the manager of the lost connection stays to be read, but can send nothing. */
  private waitForManager(): Promise<QmConversationManager> {
    return new Promise((resolve, reject) => {
      const unsubscribe = this.tolva.get(signInState).onEnd(() => {
        stopWaiting();
        reject(new Error('The sign-in ended before there was a connection'));
      });
      const stopWaiting = whenTruthy(
        () => (this.get().loading ? undefined : this.get().data),
        (manager) => {
          unsubscribe();
          resolve(manager);
        },
      );
    });
  }
}
