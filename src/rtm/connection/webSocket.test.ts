/*
 * Checks that disposing the lifetime before the socket opens rejects the connection, and that a
 * late onopen then closes the socket.
 */
import { Disposable } from '#/base/Disposable';
import { Tolva } from '#/state';
import { configuredWebSocketFactory } from './webSocket';

/** Android's: closing it does nothing before it has opened. */
class SlowSocket {
  static last: SlowSocket;
  isClosed = false;
  private isOpen = false;
  onopen?: () => void;

  constructor() {
    SlowSocket.last = this;
  }

  open() {
    this.isOpen = true;
    this.onopen?.();
  }

  close() {
    // Stays false until open() has run, so the close() made on disposal doesn't count and only the
    // one made from onopen can satisfy the test.
    this.isClosed = this.isOpen;
  }
}

test('a socket that was given up while it connected is closed when it opens after all', async () => {
  globalThis.WebSocket = SlowSocket as never;
  const lifetime = new Disposable();
  const connect = configuredWebSocketFactory(() => 'wss://chat', new Tolva());
  const connection = connect({ lifetime, reconnect: jest.fn(), receiveData: jest.fn() });

  lifetime.dispose();
  await expect(connection).rejects.toThrow();
  SlowSocket.last.open();
  expect(SlowSocket.last.isClosed).toBe(true);
});
