/** What the page's address holds after its "?". */
export const readLaunchArguments = (): Record<string, unknown> =>
  Object.fromEntries(new URLSearchParams(globalThis.location?.search));
