import type { NotificationsService } from '#/bridge/services';
import { sendEvent } from './outbox';
import { showBanner } from './banner';

export type PushMessage = Record<string, string>;

/** Push on this device: what arrives while the page is hidden waits in a banner, as a phone's notification does. */
export class Notifications implements Omit<NotificationsService, 'notificationReceived'> {
  private isCreated = false;
  private socket?: WebSocket;

  constructor(private readonly accessToken: () => string) {}

  isNotificationServiceCreated: NotificationsService['isNotificationServiceCreated'] = () => ({
    isCreated: this.isCreated,
  });

  isDeviceRegistered: NotificationsService['isDeviceRegistered'] = () => ({
    isRegistered: this.socket !== undefined,
  });

  createNotificationService: NotificationsService['createNotificationService'] = () => {
    this.isCreated = true;
    return Promise.resolve({});
  };

  registerDevice: NotificationsService['registerDevice'] = () => {
    if (!this.isCreated) return Promise.reject(new Error('The notification service is not created'));
    this.socket?.close();
    const token = this.accessToken();
    const socket = new WebSocket('/push');
    socket.onopen = () => socket.send(token);
    socket.onmessage = ({ data }: MessageEvent<string>) => this.receive(JSON.parse(data) as PushMessage);
    this.socket = socket;
    return Promise.resolve({});
  };

  unregisterDevice: NotificationsService['unregisterDevice'] = () => {
    this.socket?.close();
    this.socket = undefined;
    return Promise.resolve({});
  };

  setBadgeCount: NotificationsService['setBadgeCount'] = () => Promise.resolve({});

  /** In the foreground the app hears of it at once, in the background when the person taps it. */
  receive = (message: PushMessage): void => {
    if (document.hidden) showBanner(message.alert ?? '', () => open(message));
    else notify(message, false);
  };
}

/** As when the person taps a notification. */
export const open = (message: PushMessage) => notify(message, true);

const notify = (message: PushMessage, appResumed: boolean) =>
  sendEvent({
    event: 'TovakJsBindings.Notifications.notificationReceived',
    payload: { extras: { ...message, appResumed: String(appResumed) } },
  });
