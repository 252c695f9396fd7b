/** The running script bundle; stamped when it is built. */
export const buildInfo = {
  hash: process.env.EXPO_PUBLIC_BUILD_HASH ?? '00000000',
  buildNumber: process.env.EXPO_PUBLIC_BUILD_NUMBER ?? '0',
};

/** A bundle without a build number is a developer's own and takes no updates. */
export const isAvailableForUpdates = (): boolean => parseInt(buildInfo.buildNumber, 10) > 0;
