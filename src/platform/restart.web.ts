/** The address stays, and with it the launch arguments. */
export const restart = (): Promise<void> => {
  location.reload();
  return Promise.resolve();
};
