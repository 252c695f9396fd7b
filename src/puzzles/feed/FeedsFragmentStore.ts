/*
 * Keeps the latest events of one puzzle feed in a single MobX fragment, filled from two sources: a
 * live gRPC stream and a fetch of past events. Both are decoded into the same event type and end
 * in one merge, which drops duplicates by id, sorts by finish time and cuts the list. The fetch is
 * set up only after the stream has been asked to subscribe, so the two overlap rather than leave a
 * gap. Whoever calls init must call the returned function, which detaches the stream before it
 * disposes the store.
 */
import { untracked } from 'mobx';
import type { Disposer } from '#/base/Disposers';
import { isDefined } from '#/base/isDefined';
import { LOG_ERROR_INTERNAL } from '#/base/logging';
import { toError } from '#/base/toError';
import type { FragmentProps } from '#/data/fragments/Fragment';
import { loadedProps, type SeedResult } from '#/data/fragments/fragmentResults';
import { SingletonFragmentStore } from '#/data/fragments/SingletonFragmentStore';
import { handleStream } from '#/data/strategies/handleStream';
import { mapCurrentLocaleToNative } from '#/i18n/locale';
import { tovakGrpcApiState } from '#/net/tovakGrpcApiState';
import { keepStreamAttached } from '#/presence/streamAttachment';
import { signInState, tolvaSingleton } from '#/state';
import { getBoundedStreamData } from '#/streams/getBoundedStreamData';
import { grpcReadableStreamToBaseStream } from '#/streams/grpcReadableStreamToBaseStream';
import { type BiteFeedEvent, decodeFeedEvent } from './BiteFeedEvent';

/** The puzzle results of the player's community, the one feed that the app follows. */
const FEED_NAME = 'zub.bite.community_shares.v1';
const MAX_EVENTS = 10;

type Events = readonly BiteFeedEvent[];

const locale = () => ({ languageTag: { tag: mapCurrentLocaleToNative() } });

/** The latest events of the feed, newest first. */
export class FeedsFragmentStore extends SingletonFragmentStore<Events> {
  /** Follows the feed until the returned function is called. */
  init(): Disposer {
    const detach = keepStreamAttached(this.tolva, {
      name: 'Feeds.StreamFeedsEvents',
      attach: () =>
        grpcReadableStreamToBaseStream(
          () => this.subscribe(),
          ({ eventNotification }) => decodeFeedEvent(eventNotification),
        ),
      onStream: (stream) => handleStream(stream, { onStreamData: (event) => event && this.add([event]) }),
    });
    return () => {
      detach();
      this.dispose();
    };
  }

  private async subscribe() {
    // Taken before the await, so that a call which opens after isCurrent has turned false is
    // returned with nothing written to it and no seed strategy set.
    const isCurrent = this.tolva.get(signInState).hold();
    const call = await this.grpcApi.StreamFeedsEvents();
    if (!isCurrent()) return call;
    call.write({ streamSetup: { locale: locale() } });
    call.write({ streamRequest: { subscribeFeed: { feedName: FEED_NAME } } });
    // Only now, so that no event falls between the fetched ones and the streamed.
    this.setSeedStrategy({
      fetch: () => this.fetchEvents(),
      updater: (_, { data = [], ...props }) => this.add(data, props),
    });
    return call;
  }

  private async fetchEvents(): Promise<SeedResult<Events>> {
    const request = {
      feedNames: [FEED_NAME],
      locale: locale(),
      beforeTimestamp: { notificationLimit: MAX_EVENTS },
    };
    try {
      const answers = await getBoundedStreamData(this.grpcApi.GetEvents(request), (items) => items);
      const events = answers.map(({ eventNotification }) => decodeFeedEvent(eventNotification));
      // Answers that give no event are dropped here, so the merge can rely on an id and a time.
      return { data: loadedProps(events.filter(isDefined)) };
    } catch (error) {
      LOG_ERROR_INTERNAL('FeedsFragmentStore', `Feeds.GetEvents failed: ${String(error)}`);
      return { error: toError(error) };
    }
  }

  /** An event that is listed already is listed once. */
  private add(events: Events, props?: FragmentProps<Events>): void {
    const fragment = this.get();
    // Read untracked, so that a reactive caller doesn't come to depend on the very fragment it
    // updates.
    const { data: listed = [], ...before } = untracked(() => fragment.toProps());
    // A Map keeps the last value for a repeated key, so an incoming event replaces the listed one
    // with its id: a, b plus a newer b and c gives three events.
    const byId = new Map([...listed, ...events].map((event) => [event.id, event]));
    const newestFirst = [...byId.values()].sort((a, b) => b.finishedAt - a.finishedAt);
    // Without props, as for a streamed event, the former ones are written back and only the data
    // changes. With ten listed, an eleventh pushes out the one that finished earliest, which may
    // be the newcomer itself.
    fragment.update({ ...(props ?? before), data: newestFirst.slice(0, MAX_EVENTS) });
  }

  private get grpcApi() {
    return this.tolva.getUntracked(tovakGrpcApiState).Feeds;
  }
}

export const [feedsFragmentStoreState, useFeedsFragmentStore] = tolvaSingleton({
  debugName: 'feedsFragmentStoreState',
  create: (tolva) => new FeedsFragmentStore(tolva, { debugName: 'Feeds' }),
});
