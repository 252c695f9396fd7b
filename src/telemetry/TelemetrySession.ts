import { reaction } from 'mobx';
import { Disposers, type Disposer } from '#/base/Disposers';
import { getCurrentLocale } from '#/i18n/locale';
import { onAppStateChange } from '#/platform/appLifecycle';
import { appVersion } from '#/platform/appVersion';
import { operatingSystem } from '#/platform/operatingSystem';
import type { Tolva } from '#/state';
import { metricClientState } from './metricClientState';
import { pageViewState } from './pageViews';
import { telemetrySourcesState, type TelemetryUser } from './sources';
import { triggerTelemetrySessionEnd, triggerTelemetrySessionStart } from './uiSession';
import type { VeskSessionInfo } from './VeskClient';
import { getVeskClient } from './veskClientState';

/** Whoever stays away longer comes back to a new session. */
const SESSION_PAUSE_MS = 30 * 60_000;

/** Ties the telemetry client to the signed-in user and to the app's foreground. */
export class TelemetrySession {
  private leftAt?: number;
  private lastAppState = 'active';

  constructor(private readonly tolva: Tolva) {}

  /** Begins a telemetry session of the user; what it follows ends with the returned function. */
  start(user: TelemetryUser): Disposer {
    const { tolva } = this;
    const client = getVeskClient(tolva);
    const { experiments, friendCounts } = tolva.getUntracked(telemetrySourcesState);
    const getInfo = (): VeskSessionInfo => ({
      platform: operatingSystem,
      playerNetworkId: user.playerNetworkId,
      personaId: user.personaId ?? '',
      brannicId: user.accountId,
      versionNumber: appVersion,
      locale: getCurrentLocale(),
      expInfo: experiments(tolva),
    });

    client.setTelemetryEnabled(true);
    client.updateSessionInfo(getInfo(), true);
    client.setGetCustomCoreHeaders(() => ({ ...friendCounts(tolva) }));

    const disposers = new Disposers();
    disposers.add(
      reaction(
        () => experiments(tolva),
        () => {
          // A sign-out empties them too.
          if (client.info) client.updateSessionInfo(getInfo());
        },
      ),
    );
    disposers.add(
      onAppStateChange((state) => {
        const wasAway = this.lastAppState !== 'active';
        this.lastAppState = state;
        if (state === 'background' || state === 'inactive') {
          this.leftAt = Date.now();
          triggerTelemetrySessionEnd(client);
          void client.flushQueue();
          void tolva.get(metricClientState).flushQueue();
        } else if (state === 'active' && wasAway) {
          this.comeBack(() => client.updateSessionInfo(getInfo(), true));
          triggerTelemetrySessionStart('app_in_background', client);
        }
      }),
    );
    triggerTelemetrySessionStart('app_fully_closed', client);
    return () => disposers.disposeAll();
  }

  private comeBack(startNewSession: () => void): void {
    if (this.leftAt === undefined) return;
    const awayMs = Date.now() - this.leftAt;
    this.leftAt = undefined;
    if (awayMs > SESSION_PAUSE_MS) startNewSession();
    this.tolva.get(pageViewState).bumpTimestampDueToInactivity(awayMs);
  }
}
