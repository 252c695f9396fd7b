/*
 * Passes the objects made at start-up down the React tree; useAppData throws when no provider has
 * supplied them, so its callers never have to handle undefined.
 */
import { createContext, useContext } from 'react';
import type { BindingsPump, TovakJsBindings } from '#/bridge/TovakJsBindings';
import type { AppConfigState } from './AppConfigState';

/** What start-up has made ready. */
export interface AppData {
  appConfigState: AppConfigState;
  api: BindingsPump;
  tovakJsBindings: TovakJsBindings;
}

export const AppDataContext = createContext<AppData | undefined>(undefined);

export function useAppData(): AppData {
  const appData = useContext(AppDataContext);
  if (!appData) throw new Error('useAppData must be used within AppDataProvider');
  return appData;
}
