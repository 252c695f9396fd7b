import { computed, makeObservable, observableRef, runInAction } from 'mobx';
import { errorHandler } from '#/base/errorHandler';
import { Turns } from '#/base/Turns';
import { keepTrying } from '#/data/askAgain';
import { getUser } from '#/data/user/userState';
import { StorageSimpleKey, storageState } from '#/device/StorageState';
import { tovakGrpcApiState } from '#/net/tovakGrpcApiState';
import { showErrorToast } from '#/overlays/showToast';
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
import { getVeskClient } from '#/telemetry/veskClientState';
import { pushNotificationState } from './PushNotificationState';

/** What a player can be notified of. */
export enum PushSettingType {
  PlayerOnline = 'player_online',
  GameInvite = 'game_invite',
  DirectMessage = 'direct_message',
  FriendInvite = 'friend_invite',
}

type PushSettings = Readonly<Record<PushSettingType, boolean>>;

type Preferences = Partial<PushNotificationPreferencesMessage>;

interface PushSettingsCache {
  /** Milliseconds since the epoch. */
  lastUpdatedTs: number;
  settings: PushSettings;
  /** As the server has them, finer levels included. */
  preferences?: Preferences;
  /** Whose settings they are. */
  accountId?: string;
}

const CACHE_VALIDITY_MS = 24 * 60 * 60 * 1000;

/** The service knows finer levels than on and off; any but the one the app offers counts as off. */
const kinds: Record<
  PushSettingType,
  {
    isOn: (preferences: Preferences) => boolean;
    write: (isOn: boolean) => Preferences;
  }
> = {
  [PushSettingType.PlayerOnline]: {
    isOn: ({ playerOnlinePreference }) =>
      playerOnlinePreference?.playerOnlineSetting === PlayerOnline.PLAYER_ONLINE_FAVORITE_FRIENDS,
    write: (isOn) => ({
      playerOnlinePreference: {
        playerOnlineSetting: isOn
          ? PlayerOnline.PLAYER_ONLINE_FAVORITE_FRIENDS
          : PlayerOnline.PLAYER_ONLINE_OFF,
      },
    }),
  },
  [PushSettingType.GameInvite]: {
    isOn: ({ gameInvitePreference }) =>
      gameInvitePreference?.gameInviteSetting === GameInvites.GAME_INVITE_ALL_FRIENDS,
    write: (isOn) => ({
      gameInvitePreference: {
        gameInviteSetting: isOn ? GameInvites.GAME_INVITE_ALL_FRIENDS : GameInvites.GAME_INVITE_OFF,
      },
    }),
  },
  [PushSettingType.DirectMessage]: {
    isOn: ({ directMessagePreference }) =>
      directMessagePreference?.directMessageSetting === DirectMessages.DIRECT_MESSAGE_ALL_FRIENDS,
    write: (isOn) => ({
      directMessagePreference: {
        directMessageSetting: isOn
          ? DirectMessages.DIRECT_MESSAGE_ALL_FRIENDS
          : DirectMessages.DIRECT_MESSAGE_OFF,
      },
    }),
  },
  [PushSettingType.FriendInvite]: {
    isOn: ({ friendInvitePreference }) =>
      friendInvitePreference?.friendInviteSetting === FriendInvites.FRIEND_INVITE_EVERYONE,
    write: (isOn) => ({
      friendInvitePreference: {
        friendInviteSetting: isOn ? FriendInvites.FRIEND_INVITE_EVERYONE : FriendInvites.FRIEND_INVITE_OFF,
      },
    }),
  },
};

const toPushSettings = (preferences: Preferences): PushSettings => ({
  [PushSettingType.PlayerOnline]: kinds[PushSettingType.PlayerOnline].isOn(preferences),
  [PushSettingType.GameInvite]: kinds[PushSettingType.GameInvite].isOn(preferences),
  [PushSettingType.DirectMessage]: kinds[PushSettingType.DirectMessage].isOn(preferences),
  [PushSettingType.FriendInvite]: kinds[PushSettingType.FriendInvite].isOn(preferences),
});

const allOff: Preferences = {
  ...kinds[PushSettingType.PlayerOnline].write(false),
  ...kinds[PushSettingType.GameInvite].write(false),
  ...kinds[PushSettingType.DirectMessage].write(false),
  ...kinds[PushSettingType.FriendInvite].write(false),
};

/** What the server has never been told shows as off, so it is saved as off too. */
const withUntoldOff = (preferences: Preferences): Preferences => ({
  ...allOff,
  ...Object.fromEntries(
    Object.entries(preferences).filter(([, preference]) => Object.values(preference ?? {}).some(Boolean)),
  ),
});

const NEVER_CACHED: PushSettingsCache = { lastUpdatedTs: 0, settings: toPushSettings({}) };

/** Name and value of a setting that is on, in the order in which telemetry lists them. */
const telemetryWords: readonly (readonly [PushSettingType, name: string, valueWhenOn: string])[] = [
  [PushSettingType.PlayerOnline, 'push_notifications_launch_game', 'favorites'],
  [PushSettingType.GameInvite, 'push_notifications_game_invite', 'all_friends'],
  [PushSettingType.DirectMessage, 'push_notifications_msg', 'all_friends'],
  [PushSettingType.FriendInvite, 'push_notifications_frnd_req', 'everyone'],
];

interface Change {
  type: PushSettingType;
  isOn: boolean;
}

/** The kinds of notifications that the signed-in user wants. They live on the server and are kept here for a day. */
export class PushSettingsState {
  /** What the server confirmed last; nothing until it came from the device or from the server. */
  private preferences?: Preferences = undefined;
  /** What the user has changed and the server hasn't answered yet, in the order in which they did. */
  private changes: readonly Change[] = [];
  private saves = new Turns();
  /** Grows when a change is made and when it is saved: a fetch that spans either may bring what was before. */
  private revision = 0;

  constructor(private readonly tolva: Tolva) {
    makeObservable<this, 'preferences' | 'changes'>(this, {
      preferences: observableRef,
      changes: observableRef,
      settings: computed,
    });
    tolva.getUntracked(signInState).onEnd(() =>
      runInAction(() => {
        this.preferences = undefined;
        this.changes = [];
        this.saves = new Turns();
      }),
    );
  }

  /** As the user has them, changes on their way included. */
  get settings(): PushSettings | undefined {
    if (!this.preferences) return undefined;
    const settings = { ...toPushSettings(this.preferences) };
    for (const { type, isOn } of this.changes) settings[type] = isOn;
    return settings;
  }

  get isLoading(): boolean {
    return this.settings === undefined;
  }

  /** Whether the settings are known and have an effect. */
  get isAvailable(): boolean {
    return !this.isLoading && this.tolva.get(pushNotificationState).hasPushNotificationsEnabled;
  }

  /** Nothing until the settings are known. */
  get telemetrySettings(): readonly TelemetrySetting[] | undefined {
    const { settings } = this;
    return (
      settings && telemetryWords.map(([type, name, on]) => ({ name, value: settings[type] ? on : 'off' }))
    );
  }

  isPushAndSettingEnabled(type: PushSettingType): boolean {
    return this.isAvailable && !!this.settings?.[type];
  }

  /** Called for each user who has signed in. Asks the server, until it answers, when nothing fresh is stored. */
  async init(accountId: string): Promise<void> {
    const isCurrent = this.tolva.getUntracked(signInState).hold();
    const stored = await this.readCache(accountId);
    if (!isCurrent()) return;
    if (stored) runInAction(() => (this.preferences = stored));
    const isWanted = () => isCurrent() && !this.preferences;
    await keepTrying(this.tolva, isWanted, () => this.load({ silent: true }));
  }

  /** Fetches the settings, and tells whether that succeeded. What is shown stays when it fails. */
  async load({ silent = false } = {}): Promise<boolean> {
    const isCurrent = this.tolva.getUntracked(signInState).hold();
    const { revision } = this;
    try {
      const preferences = await this.service.fetchPushNotification(this.getKey());
      if (isCurrent() && revision === this.revision) this.confirm(preferences);
      return true;
    } catch (error) {
      if (isCurrent()) this.reportFailure(error, silent);
      return false;
    }
  }

  /** Shows the change at once and saves it after those before it. One that fails is taken back. */
  async updateSetting(type: PushSettingType, isOn: boolean): Promise<void> {
    const isCurrent = this.tolva.getUntracked(signInState).hold();
    const change: Change = { type, isOn };
    this.revision += 1;
    runInAction(() => (this.changes = [...this.changes, change]));
    const save = this.saves.take(() => (isCurrent() ? this.save(change) : undefined));
    const error = await save.then(
      () => undefined,
      (failure: unknown) => failure,
    );
    if (!isCurrent()) return;
    if (error) this.reportFailure(error);
    else this.reportSettings();
  }

  private async save(change: Change): Promise<void> {
    const isCurrent = this.tolva.getUntracked(signInState).hold();
    const message = { ...withUntoldOff(this.preferences ?? {}), ...kinds[change.type].write(change.isOn) };
    try {
      await this.service.updatePushNotification({ key: this.getKey(), message });
      if (isCurrent()) this.confirm(message);
    } finally {
      this.revision += 1;
      if (isCurrent()) runInAction(() => (this.changes = this.changes.filter((other) => other !== change)));
    }
  }

  private get service() {
    return this.tolva.getUntracked(tovakGrpcApiState).PushNotificationSettings;
  }

  private getKey() {
    const playerId = getUser(this.tolva).data?.tokenInfo.userId ?? '';
    return { playerId, playerIdType: PlayerIdType.BRANNIC };
  }

  private confirm(preferences: Preferences) {
    runInAction(() => (this.preferences = preferences));
    // The storage reports its own failures; the settings hold without it.
    this.tolva
      .getUntracked(storageState)
      .setItem<PushSettingsCache>(StorageSimpleKey.PUSH_SETTINGS, {
        lastUpdatedTs: Date.now(),
        settings: toPushSettings(preferences),
        preferences,
        accountId: this.getKey().playerId,
      })
      .catch(() => undefined);
  }

  private async readCache(accountId: string): Promise<Preferences | undefined> {
    const cache = await this.tolva
      .getUntracked(storageState)
      .getItem(StorageSimpleKey.PUSH_SETTINGS, NEVER_CACHED)
      .catch(() => NEVER_CACHED);
    const isFresh = Date.now() - cache.lastUpdatedTs <= CACHE_VALIDITY_MS;
    return isFresh && cache.accountId === accountId ? cache.preferences : undefined;
  }

  private reportSettings() {
    getVeskClient(this.tolva).triggerSettings({
      status: 'update',
      settings: this.telemetrySettings,
      type: 'player_profile',
    });
  }

  private reportFailure(error: unknown, silent = false) {
    errorHandler(error, 'PushSettingsState');
    if (!silent) showErrorToast(this.tolva);
  }
}

export const [pushSettingsState, usePushSettingsState] = tolvaSingleton({
  debugName: 'pushSettingsState',
  create: (tolva) => new PushSettingsState(tolva),
});
