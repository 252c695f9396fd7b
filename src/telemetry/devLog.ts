import { action, computed, makeObservable, observableRef, observableShallow } from 'mobx';
import { appNativeConfigState, isProductionStoreBuild } from '#/device/environment';
import { uses24HourClock } from '#/platform/deviceLocale';
import { shareText } from '#/platform/shareText';
import { tolvaSingleton, type Tolva } from '#/state';

export enum DevLogType {
  App = 'App',
  Updates = 'Updates',
  Push = 'Push',
  Presence = 'Presence',
  FriendStream = 'FriendStream',
  Chat = 'Chat',
}

export interface DevLogEntry {
  type: DevLogType;
  message: string;
  /** Wall-clock time of the addition, in milliseconds. */
  ts: number;
  uid: number;
}

const MAX_ENTRIES = 100;

/** What happened during this run, for developers and testers. Store builds keep nothing. */
export class DevLogManager {
  /** Newest first. */
  data: readonly DevLogEntry[] = [];
  readonly filters = new Set<DevLogType>();
  /** The fixed selection of a view; it wins over the developer's own. */
  filtersOverride: ReadonlySet<DevLogType> | undefined = undefined;
  private logCounter = 0;

  constructor(private readonly tolva: Tolva) {
    makeObservable(this, {
      data: observableRef,
      filters: observableShallow,
      filtersOverride: observableRef,
      logs: computed,
      stats: computed,
      addLog: action,
      toggleFilter: action,
      setFiltersOverride: action,
      clear: action,
    });
  }

  get isEnabled(): boolean {
    return !this.tolva.hasExternalSingletonState(appNativeConfigState) || !isProductionStoreBuild(this.tolva);
  }

  get logs(): readonly DevLogEntry[] {
    const selected = this.filtersOverride ?? this.filters;
    return selected.size === 0 ? this.data : this.data.filter(({ type }) => selected.has(type));
  }

  /** How many entries of each type there are. */
  get stats(): ReadonlyMap<DevLogType, number> {
    const counts = new Map<DevLogType, number>();
    for (const { type } of this.data) counts.set(type, (counts.get(type) ?? 0) + 1);
    return counts;
  }

  /** A message that takes long to make comes as a function, which is called when somebody reads it. */
  addLog({ type, message }: { type: DevLogType; message: string | (() => string) }): void {
    if (!this.isEnabled) return;
    const entry = {
      type,
      get message() {
        return typeof message === 'string' ? message : message();
      },
      ts: Date.now(),
      uid: this.logCounter++,
    };
    this.data = [entry, ...this.data.slice(0, MAX_ENTRIES - 1)];
  }

  toggleFilter(type: DevLogType): void {
    if (!this.filters.delete(type)) this.filters.add(type);
  }

  setFiltersOverride(types: ReadonlySet<DevLogType> | undefined): void {
    this.filtersOverride = types;
  }

  clear(): void {
    this.data = [];
  }

  /** Opens the share sheet with what is selected, one line an entry. */
  async exportLogsToClipboard(): Promise<void> {
    const lines = this.logs.map(({ ts, type, message }) => `${formatTime(new Date(ts))} ${type} ${message}`);
    await shareText(lines.join('\n'));
  }
}

/** "03:07:09:042" by the device's clock. The date library would come to the first screen for this alone. */
function formatTime(time: Date): string {
  const hours = uses24HourClock() ? time.getHours() : time.getHours() % 12 || 12;
  const twoDigits = [hours, time.getMinutes(), time.getSeconds()].map((part) =>
    String(part).padStart(2, '0'),
  );
  return [...twoDigits, String(time.getMilliseconds()).padStart(3, '0')].join(':');
}

export const [devLogState, useDevLog] = tolvaSingleton({
  debugName: 'devLogState',
  create: (tolva) => new DevLogManager(tolva),
});
