import type { Disposable } from '#/base/Disposable';

/** What one attempt to connect is given. Each layer hands the layer beneath a copy with changes of its own. */
export interface ConnectParams<Item> {
  /** The life of the attempt and of the connection that it makes: whatever a layer starts ends with it. */
  lifetime: Disposable;
  /** Asks for a new connection in place of this one. Without an error the change is a quiet one. */
  reconnect: (error?: Error) => void;
  /** Takes what arrives. */
  receiveData: (item: Item) => void;
}

/** A layer of the connection: it connects the layer beneath and adds one concern to what that gives. */
export type ClientFactory<Params, Client> = (params: Params) => Promise<Client>;

/** The failure of whatever was under way on a connection that has ended. */
export const CONNECTION_LOST = 'connection lost';

/** Nothing has left this phone, so it may be tried again without fear of doubling it. */
export class NotSentError extends Error {
  constructor(message = CONNECTION_LOST) {
    super(message);
  }
}
