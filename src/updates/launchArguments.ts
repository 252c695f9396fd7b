/*
 * Turns what the platform reports about the launch into plain texts, and into one flag that says
 * whether the tester forces something other than what is installed. A production build swaps the
 * platform's answer for an empty object, so every field becomes undefined and the flag false.
 */
import { buildInfo } from '#/device/buildInfo';
import { isProductionBuild } from '#/device/environment';
import { readLaunchArguments } from '#/platform/launchArguments';
import type { Tolva } from '#/state';

export interface LaunchArguments {
  /** A developer-service address, "host:port/env/profile". */
  devserviceUrlOverride?: string;
  httpsPortOverride?: string;
  /** A build number or "latest". */
  bundleIdOverride?: string;
  bundleBranchOverride?: string;
}

/** What a tester started the app with, trimmed and without empty texts. Production builds take nothing. */
export function getLaunchArguments(tolva: Tolva): LaunchArguments & { isUsingForcedUpdate: boolean } {
  const given = isProductionBuild(tolva) ? {} : readLaunchArguments();
  // Numbers are taken as well as texts, so 77 and " 77 " both give "77". Blank text and values of
  // other types give undefined.
  const text = (name: keyof LaunchArguments): string | undefined => {
    const value = given[name];
    return typeof value === 'string' || typeof value === 'number'
      ? String(value).trim() || undefined
      : undefined;
  };
  const devserviceUrlOverride = text('devserviceUrlOverride');
  const bundleIdOverride = text('bundleIdOverride');
  // With build number "77" installed, a bundle override of "77" leaves the flag false, while "78"
  // or "latest" sets it.
  return {
    devserviceUrlOverride,
    httpsPortOverride: text('httpsPortOverride'),
    bundleIdOverride,
    bundleBranchOverride: text('bundleBranchOverride'),
    isUsingForcedUpdate:
      !!devserviceUrlOverride || (!!bundleIdOverride && bundleIdOverride !== buildInfo.buildNumber),
  };
}
