import { SimpleEvent } from '#/base/SimpleEvent';
import { toError } from '#/base/toError';
import { withDeadline } from '#/base/withDeadline';
import { ListUpdate, RequestedView } from '#/proto/common/v1/common';
import { SubscriptionType } from '#/proto/pelk/friends/v2/friends';
import { AvatarSize } from '#/proto/pelk/playercard/v1/playercard';
import { GameInviteNotificationType } from '#/proto/pelk/social/gameinvite/v1/gameinvite';
import { InputType, Operation } from '#/proto/pelk/social/presence/v1/presence';
import { BaseStream } from '#/streams/BaseStream';
import type { BindingEvent, CallResponse, NativeApi } from './NativeApi';
import { NativeError } from './NativeError';
import { IdentityStatus, type TovakServices } from './services';
import { type ServiceName, serviceTable } from './serviceTable';

/** The person signs in on a page of its own and takes their time. */
const LOGIN = 'TovakJsBindings.Identity.login';

type OnDone = (result: unknown, error?: Error) => void;

/** The one way of every asynchronous call, by its full name, as "TovakJsBindings.Identity.login". */
export type AsyncCall = (name: string, args: unknown[], onDone: OnDone) => void;

/** The services of the app's native part. A service may be replaced by another that answers the same calls. */
export class TovakJsBindings implements TovakServices {
  static readonly Identity = { Status: IdentityStatus };
  // On demand: a start needs none of these messages.
  static get PresenceSession() {
    return { InputType, Operation };
  }
  static get Friends() {
    return { RequestedView };
  }
  static get FriendsNotificationsService() {
    return { ListUpdate, SubscriptionType };
  }
  static get Invites() {
    return { RequestedView };
  }
  static get GameInvite() {
    return { GameInviteNotificationType };
  }
  static get PlayerCardService() {
    return { AvatarSize };
  }

  private lastId = 0;
  private readonly waiting = new Map<number, OnDone>();
  private readonly streams = new Map<number, BaseStream<unknown>>();
  private readonly events = new Map<string, SimpleEvent<unknown>>();

  Identity = this.createService('Identity');
  PresenceSession = this.createService('PresenceSession');
  Friends = this.createService('Friends');
  FriendsNotificationsService = this.createService('FriendsNotificationsService');
  Invites = this.createService('Invites');
  BlockService = this.createService('BlockService');
  FavoriteFriendsService = this.createService('FavoriteFriendsService');
  GameInvite = this.createService('GameInvite');
  PlayerCardService = this.createService('PlayerCardService');
  PlayerSearch = this.createService('PlayerSearch');
  Vendra = this.createService('Vendra');
  Notifications = this.createService('Notifications');
  Utilities = this.createService('Utilities');

  constructor(private readonly api: NativeApi) {
    api.onCppToJsCalls = (deliveries) => {
      for (const [name, payload] of deliveries) {
        if (name === 'asyncJsCallResponse') this.onResponse(payload);
        else this.onEvent(payload);
      }
    };
  }

  /** Makes this the object that `initTovakMobile` pumps. */
  registerBinding(): void {
    this.api.start(() => {
      runtime.bindings = this;
    });
  }

  /** Lets the native side deliver what it has ready. */
  tick(useDevService: boolean): void {
    this.api.callJsBindingSync('TovakMobile', 'tick', [{ useDevService }]);
  }

  /** Call metrics put themselves in front of it. */
  _asyncCallback: AsyncCall = (name, args, onDone) => {
    const id = ++this.lastId;
    const [, service = '', method = ''] = name.split('.');
    this.waiting.set(id, onDone);
    const fail = (error: unknown) => {
      if (this.waiting.delete(id)) onDone(undefined, toError(error));
    };
    try {
      // The answer comes as a delivery; the module's own promise only tells of a call that couldn't be made.
      Promise.resolve(this.api.callJsBindingAsync(id, service, method, args)).catch(fail);
    } catch (error) {
      fail(error);
    }
  };

  /** An answer that never comes is a failure, so that whoever waits for it can act. */
  private ask(name: string, request: unknown): Promise<unknown> {
    const answer = this.call(name, [request]);
    return name === LOGIN ? answer : withDeadline(answer);
  }

  private call(name: string, args: unknown[]): Promise<unknown> {
    return new Promise((resolve, reject) => {
      this._asyncCallback(name, args, (result, error) => (error ? reject(error) : resolve(result)));
    });
  }

  private createService<S extends ServiceName>(service: S): TovakServices[S] {
    const members = Object.entries<string>(serviceTable[service]).map(([member, kind]) => {
      const name = `TovakJsBindings.${service}.${member}`;
      switch (kind) {
        case 'event': {
          const event = new SimpleEvent<unknown>();
          this.events.set(name, event);
          return [member, event];
        }
        case 'stream':
          return [member, (request: unknown) => this.createStream(name, request)];
        case 'immediate':
          return [member, (request: unknown) => this.api.callJsBindingSync(service, member, [request])];
        default:
          return [member, (request: unknown) => this.ask(name, request)];
      }
    });
    return Object.fromEntries(members) as TovakServices[S];
  }

  private createStream(name: string, request: unknown): BaseStream<unknown> {
    const id = ++this.lastId;
    const stream = new BaseStream<unknown>();
    stream.onStart(async () => {
      this.streams.set(id, stream);
      try {
        await this.call(name, [request, id]);
      } catch (error) {
        this.streams.delete(id);
        throw error;
      }
      return () => {
        if (this.streams.delete(id)) this._asyncCallback(`${name}End`, [id], () => {});
      };
    });
    return stream;
  }

  private onResponse({ id, result, error }: CallResponse): void {
    const onDone = this.waiting.get(id);
    this.waiting.delete(id);
    onDone?.(result, error && new NativeError(error.errorCode, error.message, error.cause));
  }

  private onEvent(event: BindingEvent): void {
    if ('event' in event) return this.events.get(event.event)?.trigger(event.payload);
    const stream = this.streams.get(event.stream);
    if (!stream) return;
    if ('data' in event) return stream.data.trigger(event.data);
    this.streams.delete(event.stream);
    if ('error' in event) stream.fail(new NativeError(undefined, event.error.message));
    else stream.end.trigger();
  }
}

const runtime: { bindings?: TovakJsBindings } = {};

export interface BindingsPump {
  /** To be called at 60 Hz: native answers and events arrive during these calls. */
  tick(): void;
}

export function initTovakMobile(useDevService: boolean): BindingsPump {
  const { bindings } = runtime;
  if (!bindings) throw new Error('No bindings are registered');
  return { tick: () => bindings.tick(useDevService) };
}
