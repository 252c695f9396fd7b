/** The phone's shell asks for the registered root as soon as the script has run. */
export const afterScript = (run: () => void): void => run();
