import { makeObservable, observableRef, runInAction } from 'mobx';
import { errorHandler } from '#/base/errorHandler';
import { StorageSimpleKey, storageState } from '#/device/StorageState';
import { tovakGrpcApiState } from '#/net/tovakGrpcApiState';
import {
  DirectMessagePushNotificationPlayerSetting as DirectMessages,
  FriendInvitePushNotificationPlayerSetting as FriendInvites,
  GameInvitePushNotificationPlayerSetting as GameInvites,
  PlayerIdType,
  PlayerOnlinePushNotificationPlayerSetting as PlayerOnline,
  type PushNotificationPreferencesMessage,
} from '#/proto/com/orvel/pelk/varn/proto/social/social';
import { signInState, type Tolva, tolvaSingleton } from '#/state';
import type { TelemetrySetting } from '#/telemetry/sources';
import { pushNotificationState } from './PushNotificationState';

/** What a player can be notified of. */
export enum PushSettingType {
  PlayerOnline = 'player_online',
  GameInvite = 'game_invite',
  DirectMessage = 'direct_message',
  FriendInvite = 'friend_invite',
}

type PushSettings = Readonly<Record<PushSettingType, boolean>>;

interface PushSettingsCache {
  /** Milliseconds since the epoch. */
  lastUpdatedTs: number;
  settings: PushSettings;
  /** Whose settings they are. */
  accountId?: string;
}

const CACHE_VALIDITY_MS = 24 * 60 * 60 * 1000;

const NEVER_CACHED: PushSettingsCache = {
  lastUpdatedTs: 0,
  settings: {
    [PushSettingType.PlayerOnline]: false,
    [PushSettingType.GameInvite]: false,
    [PushSettingType.DirectMessage]: false,
    [PushSettingType.FriendInvite]: false,
  },
};

/** The service knows finer levels; any but the one the app offers counts as off. */
const toPushSettings = (preferences: PushNotificationPreferencesMessage): PushSettings => ({
  [PushSettingType.PlayerOnline]:
    preferences.playerOnlinePreference?.playerOnlineSetting === PlayerOnline.PLAYER_ONLINE_FAVORITE_FRIENDS,
  [PushSettingType.GameInvite]:
    preferences.gameInvitePreference?.gameInviteSetting === GameInvites.GAME_INVITE_ALL_FRIENDS,
  [PushSettingType.DirectMessage]:
    preferences.directMessagePreference?.directMessageSetting === DirectMessages.DIRECT_MESSAGE_ALL_FRIENDS,
  [PushSettingType.FriendInvite]:
    preferences.friendInvitePreference?.friendInviteSetting === FriendInvites.FRIEND_INVITE_EVERYONE,
});

/** Name and value of a setting that is on, in the order in which telemetry lists them. */
const telemetryWords: readonly (readonly [PushSettingType, name: string, valueWhenOn: string])[] = [
  [PushSettingType.PlayerOnline, 'push_notifications_launch_game', 'favorites'],
  [PushSettingType.GameInvite, 'push_notifications_game_invite', 'all_friends'],
  [PushSettingType.DirectMessage, 'push_notifications_msg', 'all_friends'],
  [PushSettingType.FriendInvite, 'push_notifications_frnd_req', 'everyone'],
];

/** The kinds of notifications that the signed-in user wants. They live on the server and are kept here for a day. */
export class PushSettingsState {
  /** Nothing until they came from the device or from the server. */
  settings?: PushSettings = undefined;

  constructor(private readonly tolva: Tolva) {
    makeObservable(this, { settings: observableRef });
    tolva.getUntracked(signInState).onEnd(() => runInAction(() => (this.settings = undefined)));
  }

  /** Nothing until the settings are known. */
  get telemetrySettings(): readonly TelemetrySetting[] | undefined {
    const { settings } = this;
    return (
      settings && telemetryWords.map(([type, name, on]) => ({ name, value: settings[type] ? on : 'off' }))
    );
  }

  isPushAndSettingEnabled(type: PushSettingType): boolean {
    return this.tolva.get(pushNotificationState).hasPushNotificationsEnabled && !!this.settings?.[type];
  }

  /** Called for each user who has signed in. A failure leaves the settings unknown. */
  async init(accountId: string): Promise<void> {
    const isCurrent = this.tolva.getUntracked(signInState).hold();
    try {
      const settings = (await this.readCache(accountId)) ?? (await this.fetch(accountId));
      if (isCurrent()) runInAction(() => (this.settings = settings));
    } catch (error) {
      if (isCurrent()) errorHandler(error, 'PushSettingsState.init');
    }
  }

  private async readCache(accountId: string): Promise<PushSettings | undefined> {
    const cache = await this.tolva
      .getUntracked(storageState)
      .getItem(StorageSimpleKey.PUSH_SETTINGS, NEVER_CACHED)
      .catch(() => NEVER_CACHED);
    const isFresh = Date.now() - cache.lastUpdatedTs <= CACHE_VALIDITY_MS;
    return isFresh && cache.accountId === accountId ? cache.settings : undefined;
  }

  private async fetch(accountId: string): Promise<PushSettings> {
    const { PushNotificationSettings } = this.tolva.getUntracked(tovakGrpcApiState);
    const key = { playerId: accountId, playerIdType: PlayerIdType.BRANNIC };
    const settings = toPushSettings(await PushNotificationSettings.fetchPushNotification(key));
    // The storage reports its own failures; the settings hold without it.
    this.tolva
      .getUntracked(storageState)
      .setItem<PushSettingsCache>(StorageSimpleKey.PUSH_SETTINGS, {
        lastUpdatedTs: Date.now(),
        settings,
        accountId,
      })
      .catch(() => undefined);
    return settings;
  }
}

export const [pushSettingsState, usePushSettingsState] = tolvaSingleton({
  debugName: 'pushSettingsState',
  create: (tolva) => new PushSettingsState(tolva),
});
