import { reloadAppAsync } from 'expo';

/** Starts the script app anew. */
export const restart = (): Promise<void> => reloadAppAsync();
