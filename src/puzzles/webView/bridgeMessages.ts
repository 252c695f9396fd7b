import { t } from '#/schema/t';
import type { BitePuzzle } from '../state/BitePuzzle';
import { BITE_PROVIDER_BASE_URL } from '../state/provider';
import { PROVIDER_PREFIX } from '../state/puzzleTypes';

/** What a puzzle's page tells the app. */
export enum BridgeAction {
  StartOrResumeTimer = 'startOrResumeTimer',
  GameCompleted = 'gameCompleted',
  ShowResults = 'showResults',
}

const bridgeMessage = t.object({ type: t.enum(BridgeAction) });

/** Nothing for a text that is no message, or that comes from anybody but the provider. */
export function readBridgeMessage(text: string, pageUrl: string): BridgeAction | undefined {
  try {
    if (new URL(pageUrl).host !== new URL(BITE_PROVIDER_BASE_URL).host) return undefined;
    return bridgeMessage.parseString(text).type;
  } catch {
    return undefined;
  }
}

export const getGameSessionUrl = ({ date, type }: Pick<BitePuzzle, 'date' | 'type'>): string =>
  `${BITE_PROVIDER_BASE_URL}/game/${type.replace(PROVIDER_PREFIX, '')}?date=${date}`;
