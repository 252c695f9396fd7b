import { WARN_INTERNAL } from '#/base/logging';
import { type Infer, type Schema, t } from '#/schema/t';

/** A game that both players own. */
export interface SharedEntitlement {
  productId: string;
  /** Since when, in milliseconds since the epoch. */
  timestampMs: number;
  localizedGameModeName?: string;
}

/** The same reasons in the words of telemetry. */
export interface FriendRecoTelemetryInfo {
  brannic: string;
  language?: string;
  /** A country code. */
  location?: string;
  similar_playtime?: string;
  mutual_friends?: number;
  shared_entitlements?: string;
  game_mode?: string;
}

/** Why the user may get on with another player, in the user's language. */
export interface InviteContext {
  orvelPlayerId: string;
  /** The newest first. */
  sharedEntitlements: SharedEntitlement[];
  trackingTag?: string;
  localizedInstallCountry?: string;
  localizedFirstLanguage?: string;
  localizedSimilarTimeOfPlay?: string;
  telemetryInfo?: FriendRecoTelemetryInfo;
}

/** The texts that the services give for one player; two of them are JSON. */
export const contextTexts = {
  install_country: t.string,
  first_language: t.string,
  shared_entitlement: t.string,
  time_of_play: t.string,
  telemetry: t.string,
};
type ContextTexts = { readonly [Key in keyof typeof contextTexts]?: string };

/** The owned games' ids with the seconds since then, and the names of modes. */
const sharedEntitlementTexts = t.map(t.union2(t.number, t.string));

const telemetryTexts = t.object(
  {},
  {
    first_language: t.string,
    install_country: t.string,
    time_of_play: t.string,
    shared_entitlement: t.string,
    mutual_friends: t.number,
  },
);

export function toInviteContext(
  orvelPlayerId: string,
  texts: ContextTexts,
  trackingTag?: string,
): InviteContext {
  return {
    orvelPlayerId,
    sharedEntitlements: parseSharedEntitlements(texts.shared_entitlement),
    trackingTag: trackingTag || undefined,
    localizedInstallCountry: texts.install_country || undefined,
    localizedFirstLanguage: texts.first_language || undefined,
    localizedSimilarTimeOfPlay: texts.time_of_play || undefined,
    telemetryInfo: texts.telemetry ? parseTelemetryInfo(orvelPlayerId, texts.telemetry) : undefined,
  };
}

function parseText<T>(schema: Schema<T>, text: string, failure: string): T | undefined {
  try {
    return schema.parseString(text);
  } catch (error) {
    WARN_INTERNAL('FriendRecommendations', { message: failure, text, error });
    return undefined;
  }
}

const MODE_SUFFIX = '_mode';

export function parseSharedEntitlements(text?: string): SharedEntitlement[] {
  const entries = text && parseText(sharedEntitlementTexts, text, "Couldn't parse shared entitlements");
  if (!entries) return [];
  return Object.entries(entries)
    .flatMap(([productId, seconds]) => {
      if (productId.endsWith(MODE_SUFFIX) || typeof seconds !== 'number') return [];
      const mode = entries[productId + MODE_SUFFIX];
      const localizedGameModeName = typeof mode === 'string' ? mode : undefined;
      return { productId, timestampMs: seconds * 1000, localizedGameModeName };
    })
    .sort((a, b) => b.timestampMs - a.timestampMs);
}

function parseTelemetryInfo(brannic: string, text: string): FriendRecoTelemetryInfo {
  const texts: Infer<typeof telemetryTexts> | undefined = parseText(
    telemetryTexts,
    text,
    'Failed to parse telemetry info',
  );
  if (!texts) return { brannic };
  const games = parseSharedEntitlements(texts.shared_entitlement);
  return {
    brannic,
    language: texts.first_language,
    location: texts.install_country,
    similar_playtime: texts.time_of_play,
    mutual_friends: texts.mutual_friends,
    shared_entitlements: games.map(({ productId }) => productId).join(','),
    game_mode: games.find(({ localizedGameModeName }) => localizedGameModeName)?.localizedGameModeName,
  };
}

/** What telemetry tells of the common games when the user acts on a recommendation. */
export function getSharedEntitlementsTelemetryContext({ telemetryInfo }: Partial<InviteContext> = {}) {
  if (!telemetryInfo?.shared_entitlements) return undefined;
  const [first_shared_entitlement, second_shared_entitlement] = telemetryInfo.shared_entitlements.split(',');
  return { first_shared_entitlement, ...(second_shared_entitlement && { second_shared_entitlement }) };
}
