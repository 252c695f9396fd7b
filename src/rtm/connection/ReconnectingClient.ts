import { Disposable } from '#/base/Disposable';
import type { Disposer } from '#/base/Disposers';
import { EventWithCleanup } from '#/base/EventWithCleanup';
import { SimpleEvent } from '#/base/SimpleEvent';
import { toError } from '#/base/toError';
import type { ClientFactory, ConnectParams } from './ClientFactory';

export enum ClientDisconnectReasons {
  /** The connection is left for a new one. */
  Reconnecting,
  ClientStopped,
}

/** Why a connection was left. Without an error, the client only moved on to a new one or was stopped. */
export interface LeaveNotice {
  reason: ClientDisconnectReasons;
  error?: Error;
}

/** A connection that ends sooner counts as a failed attempt, except the first one after a lasting one. */
const LASTING_MS = 10_000;

/** Keeps one connection up, from its start until it is stopped. */
export class ReconnectingClient<Item, Outgoing, Client extends { sendData: (item: Outgoing) => unknown }> {
  readonly connectedEvent = new EventWithCleanup<Client, LeaveNotice>();
  readonly dataEvent = new SimpleEvent<Item>();
  readonly errorEvent = new SimpleEvent<Error>();
  /** The current attempt and its connection; none while stopped. */
  private lifetime?: Disposable;
  private client?: Client;
  /** Attempts that ran since the last success. */
  private connectAttempts = 0;
  /** Connections in a row that broke soon after they stood. */
  private brokenConnections = 0;

  constructor(private readonly clientFactory: ClientFactory<ConnectParams<Item>, Client>) {}

  /** Connects at once, also when a connection stands or a pause after failures runs: they say nothing any more. */
  start(): void {
    this.connectAttempts = 0;
    this.run(0);
  }

  /** Leaves the connection for a new one: quietly, or because of an error. Does nothing while stopped. */
  reconnect(error?: Error): void {
    const { lifetime } = this;
    if (!lifetime) return;
    if (this.client) this.connectAttempts = this.brokenConnections++;
    if (error) this.errorEvent.trigger(error);
    this.connectedEvent.triggerCleanup({ reason: ClientDisconnectReasons.Reconnecting, error });
    // A subscriber may have stopped or started the client by now.
    if (this.lifetime === lifetime) this.run(this.failureBackoffMs(this.connectAttempts));
  }

  /** Waits ever longer after failures. */
  failureBackoffMs(connectAttempts: number): number {
    return Math.min(connectAttempts * 3000, 10_000);
  }

  /** The callback may return what is to happen once that connection is left. */
  onConnected(callback: (client: Client) => ((notice?: LeaveNotice) => void) | void): Disposer {
    return this.connectedEvent.subscribe(callback);
  }

  /** Tells of what arrives and no layer takes. */
  onData(callback: (item: Item) => void): Disposer {
    return this.dataEvent.subscribe(callback);
  }

  onError(callback: (error: Error) => void): Disposer {
    return this.errorEvent.subscribe(callback);
  }

  sendData(item: Outgoing): void {
    if (!this.client) throw new Error('Client not ready');
    this.client.sendData(item);
  }

  stop(): void {
    const { lifetime } = this;
    this.lifetime = undefined;
    this.connectAttempts = 0;
    this.brokenConnections = 0;
    this.client = undefined;
    lifetime?.dispose();
    this.connectedEvent.triggerCleanup({ reason: ClientDisconnectReasons.ClientStopped });
  }

  private run(delayMs: number) {
    this.lifetime?.dispose();
    const lifetime = new Disposable();
    this.lifetime = lifetime;
    this.client = undefined;
    this.connectedEvent.triggerCleanup({ reason: ClientDisconnectReasons.Reconnecting });
    const timer = setTimeout(() => void this.connect(lifetime), delayMs);
    lifetime.addDisposer(() => clearTimeout(timer));
  }

  /** What an abandoned attempt still brings changes nothing. */
  private async connect(lifetime: Disposable) {
    const reconnect = (error?: Error) => {
      if (!lifetime.disposed) this.reconnect(error);
    };
    this.connectAttempts += 1;
    try {
      const client = await this.clientFactory({
        lifetime,
        reconnect,
        receiveData: (item) => this.dataEvent.trigger(item),
      });
      if (lifetime.disposed) return;
      this.client = client;
      this.connectedEvent.trigger(client);
      this.connectAttempts = 0;
      const timer = setTimeout(() => (this.brokenConnections = 0), LASTING_MS);
      lifetime.addDisposer(() => clearTimeout(timer));
    } catch (error) {
      reconnect(toError(error));
    }
  }
}
