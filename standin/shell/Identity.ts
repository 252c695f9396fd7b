/*
 * Signs a player in over HTTP, keeps the resulting account in memory and renews its token on a
 * timer. A login takes the remembered player from localStorage or has one chosen, trades the id
 * for an account at /sign-in, and announces the change through the outbox. Token, persona and
 * headers are read from that one account, and asking for them while nobody is signed in throws.
 * logout clears the account, the timer and the remembered id, so the next login needs a choice
 * again.
 */
import { type IdentityService, IdentityStatus } from '#/bridge/services';
import type { CallHeaders } from '#/net/GrpcError';
import type { PersonaInfo, TokenInfo } from '#/proto/native/identity/identity';
import { sendEvent } from './outbox';
import { inAnotherApp } from './overlay';
import { choosePlayer, type Player } from './playerChooser';

interface Account {
  tokenInfo: TokenInfo;
  personaInfo: PersonaInfo;
}

type EventName =
  | 'userAuthenticated'
  | 'userDeauthenticated'
  | 'userAuthenticationRefreshing'
  | 'userAuthenticationRefreshed';

const REMEMBERED_PLAYER_KEY = 'standin.player';
/** The server's tokens last a day. */
const REFRESH_INTERVAL_MS = 12 * 60 * 60 * 1000;

/** The sign-in of this device. Who signed in once signs in silently until they sign out. */
export class Identity implements Pick<IdentityService, 'login' | 'logout' | 'getStatus'> {
  private account?: Account;
  /** The latest sign-in that is under way. */
  private signingIn?: object;
  private isRefreshing = false;
  private refreshTimer?: ReturnType<typeof setInterval>;

  /** `onSignOut` ends what else the device holds for the player. */
  constructor(private readonly onSignOut: () => void) {}

  login: IdentityService['login'] = async ({ bypassLoginPage = false }) => {
    // A fresh object marks this attempt, and its identity is the whole test. If login A is still
    // waiting when B starts, isLatest turns false for A, and A's finally leaves B's mark in place.
    const attempt = (this.signingIn = {});
    const isLatest = () => this.signingIn === attempt;
    try {
      return await this.signIn(bypassLoginPage, isLatest);
    } finally {
      if (isLatest()) this.signingIn = undefined;
    }
  };

  logout: IdentityService['logout'] = () => {
    this.account = undefined;
    clearInterval(this.refreshTimer);
    localStorage.removeItem(REMEMBERED_PLAYER_KEY);
    this.onSignOut();
    announce('userDeauthenticated');
    return Promise.resolve({});
  };

  getStatus: IdentityService['getStatus'] = () => Promise.resolve({ status: this.status });

  getTokenInfo = () => ({ tokenInfo: this.requireAccount().tokenInfo });

  getPersonaInfo = () => ({ personaInfo: this.persona() });

  persona = (): PersonaInfo => this.requireAccount().personaInfo;

  accessToken = (): string => this.requireAccount().tokenInfo.accessToken;

  headers = (): CallHeaders => ({ authorization: `Bearer ${this.accessToken()}` });

  /** Gets a new token for the same player. */
  refresh = async (): Promise<void> => {
    const { userId } = this.requireAccount().tokenInfo;
    this.isRefreshing = true;
    announce('userAuthenticationRefreshing');
    // The old account stays in use while the request runs. finally lowers the flag after a failure
    // too, or the status would stay at REFRESHING.
    const refreshed = await requestAccount(userId).finally(() => (this.isRefreshing = false));
    // The player may have signed out meanwhile. Dropping the answer then keeps it from bringing
    // back an account that was cleared.
    if (this.account?.tokenInfo.userId !== userId) return;
    this.account = refreshed;
    announce('userAuthenticationRefreshed');
  };

  private get status(): IdentityStatus {
    // Must come before the account check: the account is still set during a refresh and would read
    // as READY.
    if (this.isRefreshing) return IdentityStatus.REFRESHING;
    if (this.account) return IdentityStatus.READY;
    return this.signingIn ? IdentityStatus.SIGNING_IN : IdentityStatus.SIGNED_OUT;
  }

  private async signIn(bypassLoginPage: boolean, isLatest: () => boolean): Promise<unknown> {
    const remembered = localStorage.getItem(REMEMBERED_PLAYER_KEY);
    const account = await requestAccount(remembered ?? (await choose(bypassLoginPage, isLatest)));
    // Another sign-in was faster.
    if (this.account) return {};
    this.account = account;
    localStorage.setItem(REMEMBERED_PLAYER_KEY, this.account.tokenInfo.userId);
    clearInterval(this.refreshTimer);
    // A failed refresh is logged and the timer runs on, so the next try comes 12 hours later.
    this.refreshTimer = setInterval(() => void this.refresh().catch(console.error), REFRESH_INTERVAL_MS);
    announce('userAuthenticated');
    return {};
  }

  private requireAccount(): Account {
    if (!this.account) throw new Error('Nobody is signed in');
    return this.account;
  }
}

const announce = (event: EventName) => sendEvent({ event: `TovakJsBindings.Identity.${event}`, payload: {} });

const requestAccount = (playerId: string): Promise<Account> =>
  request<Account>('/sign-in', {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ playerId }),
  });

async function choose(bypassLoginPage: boolean, isLatest: () => boolean): Promise<string> {
  const { players } = await request<{ players: Player[] }>('/players');
  // Two first logins can both be waiting for the list. Only the latest may open the chooser, so
  // two never lie over each other.
  if (!isLatest()) throw new Error('Another sign-in has the page');
  // Bypassing takes the first player. With an empty list there is no id, and the chooser opens
  // after all.
  return (bypassLoginPage && players[0]?.id) || inAnotherApp(() => choosePlayer(players));
}

async function request<T>(path: string, options?: RequestInit): Promise<T> {
  const answer = await fetch(path, options);
  if (!answer.ok) throw new Error(`The sign-in was refused: ${answer.status} ${await answer.text()}`);
  return (await answer.json()) as T;
}
