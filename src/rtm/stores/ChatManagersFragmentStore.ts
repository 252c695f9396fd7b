import { Disposable } from '#/base/Disposable';
import { WARN_INTERNAL } from '#/base/logging';
import { SingletonFragmentStore } from '#/data/fragments/SingletonFragmentStore';
import type { Tolva } from '#/state';
import type { RtmSession } from '../conversations/quickMessageFactory';
import type { QuickMessageClientBridge } from './QuickMessageClientBridge';

/** The current connection. One that was lost stays, loading, until the next one takes its place. */
export class ChatManagersFragmentStore extends SingletonFragmentStore<RtmSession> {
  private link = new Disposable();

  constructor(tolva: Tolva) {
    super(tolva, { debugName: 'ChatManagers', isAskedAgain: false });
  }

  /** Starts the client and follows it, until the sign-in ends or another client is followed. */
  init(client: QuickMessageClientBridge): void {
    this.dispose();
    const link = new Disposable();
    this.link = link;
    const fragment = this.get();
    const stopFollowing = client.onConnected((data) => {
      fragment.update({ data, loading: false, uninitialized: false });
      return () => {
        if (!link.disposed) this.updateFragments([fragment], { loading: true });
      };
    });
    link.addDisposer(stopFollowing);
    link.addDisposer(
      client.onError((error) => {
        WARN_INTERNAL('QuickMessageClient', { error });
        this.updateFragments([fragment], { error });
      }),
    );
    fragment.update({ loading: true, uninitialized: false });
    client.start();
  }

  override dispose(): void {
    this.link.dispose();
    super.dispose();
  }
}
