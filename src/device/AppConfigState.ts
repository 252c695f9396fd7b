/*
 * Holds two config records in memory and mirrors them to device storage as JSON. Construction
 * fills them from defaults and overrides, getData then lays the stored fields between those two,
 * and the persist methods merge a change in memory before writing the whole record. Stored texts
 * pass a schema check first, and one that fails is dropped as a whole. Storage errors are logged
 * and don't reach the caller as exceptions.
 */
import { makeObservable, observableRef, runInAction } from 'mobx';
import { deviceStorage } from '#/platform/storage';
import { type Schema, t } from '#/schema/t';
import type { FeatureId } from './featureToggles';

/**
 * These strings are what gets stored. Renaming or removing one makes a stored record that contains
 * it fail the check, and that whole record then falls back to its defaults.
 */
export enum ToolTipType {
  ChatNonFriends = 'ChatNonFriends',
  DiscoveryTabUnseenBadge = 'DiscoveryTabUnseenBadge',
}

/**
 * Stored by value like the tooltip types, so the same care applies to changes.
 */
export enum CoachMarkId {
  FavouriteFriend = 'favourite-friend',
  StartChatting = 'start-chatting',
}

/**
 * The numbers are stored, so they must keep their meaning: a record with 2 has to go on meaning
 * RECENCY.
 */
export enum FriendsSortOrder {
  ONLINE_STATUS = 0,
  FAVORITES = 1,
  RECENCY = 2,
  ALPHABETICAL = 3,
}

export enum FriendsSection {
  NOT_SET = 0,
  ONLINE = 1,
  OFFLINE = 2,
  FAVORITES = 3,
  NON_FAVORITES = 4,
  RECENT = 5,
  OLDER = 6,
  ALPHABETICAL = 7,
}

/** What start-up and the native side need first. */
export interface NativeConfig {
  /** The last of sign-in and sign-out was a sign-in. */
  loggedOnLastSession: boolean;
  useDevService?: boolean;
  /** "host:port/env/profile" */
  devServiceUrl?: string;
  devServiceUseTls?: boolean;
  httpsPort?: string;
}

export interface JsConfig {
  useDeveloperMode?: boolean;
  latestBundleUpdates: { enabled: boolean; branch: string; buildNumber?: string };
  sortFriendsOrder?: FriendsSortOrder;
  tooltipsSeen?: readonly ToolTipType[];
  coachMarksSeen?: readonly CoachMarkId[];
  enabledFeatures: readonly FeatureId[];
}

/**
 * Changing either key leaves the records already on devices unread, and the app starts from the
 * defaults.
 */
export const APP_CONFIG_LS_KEY = 'app-config';
export const APP_CONFIG_JS_LS_KEY = 'app-config-js';

export const DEFAULT_CONFIG_NATIVE: NativeConfig = { loggedOnLastSession: false, useDevService: false };

export const DEFAULT_CONFIG_JS: JsConfig = {
  useDeveloperMode: false,
  latestBundleUpdates: { enabled: false, branch: 'main' },
  sortFriendsOrder: FriendsSortOrder.ONLINE_STATUS,
  tooltipsSeen: [],
  coachMarksSeen: [],
  enabledFeatures: [],
};

/**
 * Accepts only the values of the enum; also used below for the elements of the stored list.
 */
export const ToolTipParser = t.enum(ToolTipType);
export const CoachMarkParser = t.enum(CoachMarkId);

/**
 * The first argument lists required fields, the second optional ones. A record without
 * loggedOnLastSession is therefore refused, even if all else is sound.
 */
const storedNativeConfig = t.object(
  { loggedOnLastSession: t.boolean },
  {
    useDevService: t.boolean,
    devServiceUrl: t.string,
    devServiceUseTls: t.boolean,
    httpsPort: t.string,
  },
);

/**
 * No field is required here. enabledFeatures isn't declared, yet it passes through unchecked,
 * which is why getData looks at it again after merging.
 */
const storedJsConfig = t.object(
  {},
  {
    useDeveloperMode: t.boolean,
    sortFriendsOrder: t.number,
    tooltipsSeen: t.array(ToolTipParser),
    coachMarksSeen: t.array(CoachMarkParser),
  },
);

/**
 * Values that win over both the defaults and what is stored. A later persist call can still change
 * them.
 */
interface Overrides {
  overrideNativeConfig?: Partial<NativeConfig>;
  overrideJsConfig?: Partial<JsConfig>;
}

/** The two records that survive from one launch to the next. A change replaces a record whole, in memory at once. */
export class AppConfigState {
  nativeConfig: NativeConfig;
  jsConfig: JsConfig;

  constructor(private readonly options: Overrides = {}) {
    this.nativeConfig = { ...DEFAULT_CONFIG_NATIVE, ...options.overrideNativeConfig };
    this.jsConfig = { ...DEFAULT_CONFIG_JS, ...options.overrideJsConfig };
    // Observers are told when a record is replaced, not when a field inside it is changed in
    // place. Every change therefore has to build a new object.
    makeObservable(this, { nativeConfig: observableRef, jsConfig: observableRef });
  }

  /** Loads what is stored; never fails. A record that cannot be used leaves its defaults and harms no other. */
  async getData(): Promise<void> {
    try {
      // The order of the keys fixes the order of the results.
      const [native, js] = await deviceStorage.getMany([APP_CONFIG_LS_KEY, APP_CONFIG_JS_LS_KEY]);
      const storedNative = readRecord(native, storedNativeConfig);
      const storedJs = readRecord(js, storedJsConfig);
      // Both records change in one action, so observers never see one loaded and the other not.
      runInAction(() => {
        // Later spreads win: stored fields over the present ones, overrides over both. An unusable
        // record is undefined, and spreading that adds nothing.
        this.nativeConfig = { ...this.nativeConfig, ...storedNative, ...this.options.overrideNativeConfig };
        this.jsConfig = { ...this.jsConfig, ...storedJs, ...this.options.overrideJsConfig };
        // The schema lets any value through for this field. A stored "gif" instead of ["gif"]
        // becomes an empty list, while the other fields stay as loaded.
        if (!Array.isArray(this.jsConfig.enabledFeatures))
          this.jsConfig = { ...this.jsConfig, enabledFeatures: [] };
      });
    } catch (error) {
      console.error('Failed to fetch AppConfig', error);
    }
  }

  /** Tells whether the device has stored it; the running app follows it in any case. */
  persistNativeConfig(partial: Partial<NativeConfig>): Promise<boolean> {
    runInAction(() => (this.nativeConfig = { ...this.nativeConfig, ...partial }));
    // Runs after the merge and hands over the full record, since the write replaces the whole text
    // under the key. Passing only the partial would drop the other fields.
    return store(APP_CONFIG_LS_KEY, this.nativeConfig);
  }

  /** As for the other record. */
  persistJsConfig(partial: Partial<JsConfig>): Promise<boolean> {
    runInAction(() => (this.jsConfig = { ...this.jsConfig, ...partial }));
    return store(APP_CONFIG_JS_LS_KEY, this.jsConfig);
  }
}

/**
 * Gives undefined for a missing, empty, malformed or refused text. It catches its own parse
 * errors, so that a corrupt record can't keep the other one from loading.
 */
function readRecord<T extends object>(text: string | null | undefined, schema: Schema<T>): T | undefined {
  if (!text) return undefined;
  try {
    const record: unknown = JSON.parse(text);
    return schema.validate(record) ? record : undefined;
  } catch (error) {
    console.error('Failed to fetch AppConfig', error);
    return undefined;
  }
}

/**
 * Turns success or failure into true or false, so callers need no catch. The record is turned into
 * text before the first await, so the text shows it as it was at the call.
 */
async function store(key: string, record: object): Promise<boolean> {
  try {
    await deviceStorage.setItem(key, JSON.stringify(record));
    return true;
  } catch (error) {
    console.error('Failed to store AppConfig', error);
    return false;
  }
}
