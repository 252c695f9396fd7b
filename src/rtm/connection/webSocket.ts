/*
 * Wraps a WebSocket in a promise that resolves with a sender once the socket opens, and hands
 * incoming frames to receiveData. The state variable is shared by all the handlers and decides
 * what an event means: a close while connecting rejects the promise, a close while connected asks
 * for a reconnect, and a later one does neither. Whatever leaves Connected sets Disconnected
 * first, so one socket calls reconnect at most once.
 */
import { DebugFeature, isDebugEnabled } from '#/base/buildFlags';
import { LOG_DEV, LogStyles } from '#/base/logging';
import type { Tolva } from '#/state';
import { devLogState, DevLogType } from '#/telemetry/devLog';
import type { ClientFactory, ConnectParams } from './ClientFactory';

export interface SocketClient {
  /** Sends one frame, and tells whether it has left. */
  sendData: (frame: Uint8Array<ArrayBuffer>) => boolean;
}

enum ConnectionState {
  Disconnected = 'disconnected',
  Connecting = 'connecting',
  Connected = 'connected',
}

/** Browsers report it in place of a code that never came. */
const NO_CLOSE_FRAME = 1006;

/** Phones wait for ever for a server that takes the connection and then says nothing. */
const OPENING_TIMEOUT_MS = 20_000;

const isLogging = isDebugEnabled(DebugFeature.RTM);
const logEvent = (title: string, event?: unknown) => {
  if (isLogging) LOG_DEV(title, event, LogStyles.network);
};

/** The lowest layer: one socket for each connection, one frame in each of its messages. */
export function configuredWebSocketFactory(
  getUrl: () => string,
  tolva: Tolva,
): ClientFactory<ConnectParams<Uint8Array>, SocketClient> {
  const addLog = (message: string) => tolva.get(devLogState).addLog({ type: DevLogType.Chat, message });

  return ({ lifetime, reconnect, receiveData }) =>
    new Promise((resolve, reject) => {
      let state = ConnectionState.Connecting;
      const socket = new WebSocket(getUrl());
      // Browsers deliver binary messages as a Blob by default, from which new Uint8Array would not
      // get the bytes.
      socket.binaryType = 'arraybuffer';

      const sendData = (frame: Uint8Array<ArrayBuffer>) => {
        if (state !== ConnectionState.Connected) return false;
        if (socket.readyState === WebSocket.OPEN) {
          socket.send(frame);
          return true;
        }
        // Set before reconnect(), so that an onclose arriving afterwards no longer finds Connected
        // and doesn't ask for a second reconnect.
        state = ConnectionState.Disconnected;
        addLog(
          `Failed to send(2) - websocket is not connected state: ${state}, readyState: ${socket.readyState}`,
        );
        reconnect();
        return false;
      };

      socket.onopen = () => {
        logEvent('Got WS onopen event');
        addLog(`Got WS onopen event state: ${state}`);
        if (state !== ConnectionState.Connecting) {
          // Android can't close a socket that is still connecting.
          socket.close();
          return;
        }
        state = ConnectionState.Connected;
        resolve({ sendData });
      };
      socket.onclose = (event) => {
        logEvent('Got WS onclose event', event);
        addLog(`Got WS onclose event code: ${event.code}`);
        const previous = state;
        state = ConnectionState.Disconnected;
        if (previous === ConnectionState.Connecting) reject(new Error('Disconnected #2'));
        if (previous !== ConnectionState.Connected) return;
        // Code 1000 reconnects without an error; 1006, 0 or a missing code passes one along.
        const isOrderly = Boolean(event.code) && event.code !== NO_CLOSE_FRAME;
        reconnect(isOrderly ? undefined : new Error('Disconnected #1'));
      };
      socket.onmessage = (event: MessageEvent<ArrayBuffer>) => {
        if (state === ConnectionState.Connected) receiveData(new Uint8Array(event.data));
      };
      socket.onerror = (event) => {
        logEvent('Got WS onerror event', event);
        addLog(`Got WS onerror error - ${'message' in event ? String(event.message) : ''}`);
      };

      // Needs no clearing when the socket opens, because rejecting a promise that has already
      // resolved does nothing.
      const timer = setTimeout(
        () => reject(new Error('No answer while the connection opens')),
        OPENING_TIMEOUT_MS,
      );
      lifetime.addDisposer(() => {
        clearTimeout(timer);
        if (state === ConnectionState.Connecting) reject(new Error('Disconnected #2'));
        // Comes after the check above, which needs the old state, and before close(), so that the
        // resulting onclose doesn't reconnect what its owner has just ended.
        state = ConnectionState.Disconnected;
        socket.close();
        addLog('Websocket stop() called');
      });
    });
}
