/*
 * Builds the list of legal pages with translated titles and full addresses, and adds one more for
 * users whose token places them in California. An unreadable token costs the user that extra page
 * but not the list.
 */
import { errorHandler } from '#/base/errorHandler';
import { LOG_ERROR_INTERNAL } from '#/base/logging';
import { setting } from '#/base/settings';
import { __ } from '#/i18n/translate';
import { getPelkJwtPayload } from '#/net/tokenClaims';
import { developmentServerUrl } from '#/platform/developmentServer';

const SITE = setting('publisherSite', developmentServerUrl);

const legalPages = [
  { key: 'TOVAK-MOBILE_SETTINGS_ABOUT', path: '/about' },
  { key: 'TOVAK-MOBILE_SETTINGS_USER AGREEMENT', path: '/legal/user-agreement' },
  { key: 'TOVAK-MOBILE_SETTINGS_PRIVACY_POLICY', path: '/legal/privacy-and-cookie-policy' },
] as const;

const californiaPage = {
  key: 'TOVAK-MOBILE_SETTINGS_NOTICE-AT-COLLECTION',
  path: '/legal/privacy-and-cookie-policy#information-for-california-residents',
} as const;

/**
 * Titles are translated on each call, not when the module loads. The extra page goes last, so the
 * others keep their places.
 */
export const getLegalPages = (accessToken: string | undefined) =>
  (isFromCalifornia(accessToken) ? [...legalPages, californiaPage] : legalPages).map(({ key, path }) => ({
    title: __(key),
    address: `${SITE}${path}`,
  }));

/** Where the token says its user is; whose token doesn't say gets no extra notice. */
export function isFromCalifornia(accessToken: string | undefined): boolean {
  // Having no token is a normal case and isn't logged.
  if (!accessToken) return false;
  try {
    const { ipgeo } = getPelkJwtPayload(accessToken).ondra;
    // Lands in the catch below, so a token without a place is logged and reported like one that
    // can't be read.
    if (!ipgeo) throw new Error('No ipgeo set in ondra data.');
    return ipgeo.reg === 'California';
  } catch (error) {
    LOG_ERROR_INTERNAL('Failed to parse JWT token', error);
    errorHandler(error);
    return false;
  }
}
