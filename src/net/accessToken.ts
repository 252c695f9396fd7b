import { observable, runInAction } from 'mobx';
import type { Disposer } from '#/base/Disposers';
import { errorHandler } from '#/base/errorHandler';
import { TovakJsBindings } from '#/bridge/TovakJsBindings';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import { appStateStatus } from '#/device/appStatus';
import { type Tolva, tolvaSingleton, whenTruthy } from '#/state';
import type { CallHeaders } from './GrpcError';

const TOKEN_WAIT_MS = 10_000;

/** Asks the bridge on every call, so that a call never carries an old or another user's token. */
export async function getAuthorization({
  Identity,
}: Pick<TovakJsBindings, 'Identity'>): Promise<CallHeaders> {
  const { tokenInfo } = await Identity.getTokenInfo({});
  if (!tokenInfo?.accessToken) throw new Error('No access token available');
  return { Authorization: `Bearer ${tokenInfo.accessToken}` };
}

/** Knows whether the access token may be used right now. It lives as long as the store. */
export class TokenManager {
  private readonly validity = observable.box(false);
  private revision = 0;

  constructor(private readonly tolva: Tolva) {
    const { Identity } = tolva.getUntracked(tovakBindingsState);
    Identity.userAuthenticationRefreshing.subscribe(() => this.setTokenValidStatus(false));
    Identity.userAuthenticationRefreshed.subscribe(() => this.setTokenValidStatus(true));
    Identity.userDeauthenticated.subscribe(() => this.setTokenValidStatus(false));
    const check = () => void this.checkTokenState().catch(errorHandler);
    tolva.subscribeToUpdates(appStateStatus, (state) => {
      if (state === 'active') check();
      else this.setTokenValidStatus(false);
    });
    check();
  }

  get isTokenTreatedAsValid(): boolean {
    return this.validity.get();
  }

  setTokenValidStatus(isValid: boolean): void {
    this.revision++;
    runInAction(() => this.validity.set(isValid));
  }

  /** An answer that was overtaken by an event or by a later check says nothing any more. */
  async checkTokenState(): Promise<void> {
    const revision = ++this.revision;
    const { status } = await this.tolva.getUntracked(tovakBindingsState).Identity.getStatus({});
    if (revision === this.revision)
      this.setTokenValidStatus(status === TovakJsBindings.Identity.Status.READY);
  }
}

export const [accessTokenState] = tolvaSingleton<TokenManager>({
  debugName: 'accessTokenState',
  create: (tolva) => new TokenManager(tolva),
});

/** Runs the callback each time the app is back in the foreground with a usable token. */
export function triggerOnResume(tolva: Tolva, callback: () => void): Disposer {
  const tokenManager = tolva.get(accessTokenState);
  return tolva.subscribeToUpdatesWithCleanup(appStateStatus, (state) => {
    if (state !== 'active') return;
    return whenTruthy(() => tokenManager.isTokenTreatedAsValid, callback, {
      timeout: TOKEN_WAIT_MS,
      onError: callback,
    });
  });
}
