/** The running script bundle; stamped when it is built. */
export const buildInfo = {
  hash: (process.env.EXPO_PUBLIC_BUILD_HASH as string | undefined) ?? '00000000',
  buildNumber: (process.env.EXPO_PUBLIC_BUILD_NUMBER as string | undefined) ?? '0',
};

/** A bundle without a build number is a developer's own and takes no updates. */
export const isAvailableForUpdates = ({ buildNumber } = buildInfo): boolean => parseInt(buildNumber, 10) > 0;
