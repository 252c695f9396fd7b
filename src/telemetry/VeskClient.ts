import { action, makeObservable, observableRef } from 'mobx';
import { untrackedContext } from '#/state';
import { UploadQueue } from './UploadQueue';

const BATCH_SIZE = 20_000;

/** An experiment that the user takes part in. */
export interface ExperimentTelemetryInfo {
  exp_id: string;
  variant_id: string;
  variant_name: string;
  source: string;
}

/** Whose events they are, and where they come from. */
export interface VeskSessionInfo {
  platform: 'ios' | 'android';
  playerNetworkId: string;
  /** Empty while it isn't known. */
  personaId: string;
  /** The account id. */
  brannicId: string;
  versionNumber: string;
  locale: string;
  expInfo: readonly ExperimentTelemetryInfo[];
}

/** The fields of an event, in the order in which they are sent. */
export type VeskFields = Readonly<Record<string, unknown>>;

interface WaitingEvent {
  name: string;
  fields: VeskFields;
  time: string;
}

/** One stretch of time in the foreground. */
interface UiFocusSession {
  id: string;
  source: UiSource;
  startedAt: number;
  /** Built when the session starts, queued when it ends. */
  startEvent: string;
}

export type UiSource = 'app_fully_closed' | 'app_in_background' | 'push_notification';

const currentTime = () => new Date().toISOString();

/**
 * The app's telemetry. Events wait until a user is known, are serialised once, and leave in batches under the header
 * of their session. Nothing here waits for delivery or fails towards a caller.
 */
export class VeskClient {
  info?: VeskSessionInfo = undefined;
  /** Names the telemetry session. */
  sid?: string = undefined;
  uiFocusSession?: UiFocusSession;
  /** Gives what every event carries besides its own fields. */
  private getCustomCoreHeaders?: () => VeskFields;
  private isEnabled = true;
  private eventCounter = 0;
  private waitingEvents: WaitingEvent[] = [];
  private readonly queue: UploadQueue;

  constructor(post: (payload: string) => Promise<number | undefined>) {
    makeObservable(this, {
      info: observableRef,
      sid: observableRef,
      updateSessionInfo: action,
      forgetUser: action,
    });
    this.queue = new UploadQueue({
      createPayload: (events) => this.createPayload(events),
      post,
      batchSize: BATCH_SIZE,
    });
  }

  updateSessionInfo(info: VeskSessionInfo, startNewSession = false): void {
    this.info = info;
    if (startNewSession || !this.sid) this.sid = `${info.personaId || info.brannicId}_${Date.now()}`;

    const events = this.waitingEvents;
    this.waitingEvents = [];
    for (const { name, fields, time } of events) this.handleEvent(name, fields, time);
  }

  /** What the user did leaves under their own session. What follows waits for the next user. */
  forgetUser(): void {
    void this.queue.flush();
    this.info = undefined;
    this.sid = undefined;
  }

  setTelemetryEnabled(isEnabled: boolean): void {
    this.isEnabled = isEnabled;
    if (!isEnabled) this.queue.clear();
  }

  setGetCustomCoreHeaders(getHeaders: () => VeskFields): void {
    this.getCustomCoreHeaders = getHeaders;
  }

  private handleEvent(name: string, fields: VeskFields, time = currentTime()): void {
    if (!this.isEnabled) return;
    if (this.info) this.addEventToQueue(this.createEventData(name, fields, time));
    else this.waitingEvents.push({ name, fields, time });
  }

  /** The text of an event, with the next sequence number. */
  createEventData(name: string, fields: VeskFields, time = currentTime()): string {
    if (!this.info) throw new Error('Not allowed to create event without info set');
    const { personaId, brannicId, expInfo } = this.info;
    const core = {
      pidt: personaId ? 'persona' : 'brannic',
      pid: personaId || brannicId,
      pidm: { brannic: brannicId },
      s: ++this.eventCounter,
      en: name,
      ts_event: time,
      custom: (this.getCustomCoreHeaders && untrackedContext(this.getCustomCoreHeaders)) ?? {},
      exp_info: expInfo,
    };
    return JSON.stringify({ ...fields, core });
  }

  addEventToQueue(event: string): void {
    this.queue.add(event);
  }

  flushQueue(): Promise<void> {
    return this.queue.flush();
  }

  /** Splices the events, serialised long ago, into the header of their session. */
  private createPayload(events: readonly string[]): string {
    const header = JSON.stringify({
      sid: this.sid,
      taxv: '2.0',
      tidt: 'service',
      tid: 'tovak',
      rel: 'prod',
      v: this.info?.versionNumber,
      plat: this.info?.platform,
      et: 'client_tovak',
      ts_post: currentTime(),
      loc: this.info?.locale,
      custom: {},
    });
    return `${header.slice(0, -1)},"events":[${events.join(',')}]}`;
  }

  triggerBootEnd(fields: VeskFields): void {
    this.handleEvent('boot_end', fields);
  }
  triggerBootStart(fields: VeskFields): void {
    this.handleEvent('boot_start', fields);
  }
  triggerFriends(fields: VeskFields): void {
    this.handleEvent('friends', fields);
  }
  triggerGroup(fields: VeskFields): void {
    this.handleEvent('group', fields);
  }
  triggerLogin(fields: VeskFields): void {
    this.handleEvent('login', fields);
  }
  triggerMessage(fields: VeskFields): void {
    this.handleEvent('message', fields);
  }
  triggerPageView(fields: VeskFields): void {
    this.handleEvent('page_view', fields);
  }
  triggerPlayerGrievance(fields: VeskFields): void {
    this.handleEvent('player_grievance', fields);
  }
  triggerSearch(fields: VeskFields): void {
    this.handleEvent('search', fields);
  }
  triggerSettings(fields: VeskFields): void {
    this.handleEvent('settings', fields);
  }
  triggerUiFocusEnd(fields: VeskFields): void {
    this.handleEvent('ui_focus_end', fields);
  }
  triggerUiFocusStart(fields: VeskFields): void {
    this.handleEvent('ui_focus_start', fields);
  }
}
