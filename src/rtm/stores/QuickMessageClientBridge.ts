import { transaction, when } from 'mobx';
import type { Disposer } from '#/base/Disposers';
import { EventWithCleanup } from '#/base/EventWithCleanup';
import { LOG_ERROR_INTERNAL } from '#/base/logging';
import type { SignIn } from '#/state';
import { NotSentError } from '../connection/ClientFactory';
import type { OutgoingRtmData } from '../connection/codec';
import {
  ClientDisconnectReasons,
  type LeaveNotice,
  type ReconnectingClient,
} from '../connection/ReconnectingClient';
import type { RtmSession } from '../conversations/quickMessageFactory';

const QUIET_RECONNECT_MS = 10_000;

/** The next connection, for which the users of the last one wait without knowing. */
interface Reconnection {
  resolve: (session: RtmSession) => void;
  fail: () => void;
}

type ChatClient = Pick<
  ReconnectingClient<unknown, OutgoingRtmData, RtmSession>,
  'start' | 'reconnect' | 'stop' | 'onConnected' | 'onError'
>;

/**
 * The chat client as the app sees it. A connection that is replaced quietly stays in use for a while: what is done on it
 * happens on the new one.
 */
export class QuickMessageClientBridge {
  private readonly connectedEvent = new EventWithCleanup<RtmSession>();
  private reconnection?: Reconnection;

  constructor(
    private readonly qmClient: ChatClient,
    signIn: SignIn,
  ) {
    // At once: nothing that one user was still sending may leave when the next one is there.
    signIn.onEnd(() => this.stop());
    qmClient.onConnected((session) => {
      this.reconnection?.resolve(session);
      transaction(() => {
        this.connectedEvent.triggerCleanup();
        this.connectedEvent.trigger(session);
      });
      return (notice) => this.handleLeave(session, notice);
    });
  }

  start(): void {
    this.qmClient.start();
  }

  reconnect(error?: Error): void {
    this.qmClient.reconnect(error);
  }

  /** Nothing that was waiting for a connection happens after this. */
  stop(): void {
    this.qmClient.stop();
    this.reconnection?.fail();
  }

  /** The callback may return what is to happen when that connection is out of use. */
  onConnected(callback: (session: RtmSession) => Disposer | void): Disposer {
    return this.connectedEvent.subscribe(callback);
  }

  onError(callback: (error: Error) => void): Disposer {
    return this.qmClient.onError(callback);
  }

  private handleLeave({ conversationManager, groupChatManager }: RtmSession, notice?: LeaveNotice) {
    if (notice?.reason !== ClientDisconnectReasons.Reconnecting || notice.error) {
      this.connectedEvent.triggerCleanup();
      return;
    }
    const next = new Promise<RtmSession>((resolve, reject) => {
      const settle = () => {
        clearTimeout(timer);
        this.reconnection = undefined;
      };
      const fail = () => {
        settle();
        reject(new NotSentError('Reconnection failed'));
        this.connectedEvent.triggerCleanup();
      };
      const timer = setTimeout(fail, QUIET_RECONNECT_MS);
      this.reconnection = {
        resolve: (session) => {
          settle();
          resolve(session);
        },
        fail,
      };
    });
    const successor = next.then((session) => session.conversationManager);
    successor.catch((error: unknown) => LOG_ERROR_INTERNAL('QuickMessageClientBridge', error));
    conversationManager.reconnectInProgress = successor;
    const groupSuccessor = next.then(async (session) => {
      await when(() => session.groupChatManager.isOpen);
      return session.groupChatManager;
    });
    groupSuccessor.catch(() => {});
    groupChatManager.reconnectInProgress = groupSuccessor;
  }
}
