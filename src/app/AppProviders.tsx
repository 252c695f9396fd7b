import { observer } from 'mobx-react-lite';
import { type PropsWithChildren, useEffect } from 'react';
import { useUserId } from '#/data/user/userState';
import { useAppData } from '#/device/appData';
import { later } from './later';
import { useAppInternetState, useAppState } from './useAppState';

const TICK_INTERVAL_MS = 1000 / 60;

const SignedIn = later('SignedIn');

/** The content is built anew at each sign-in and sign-out, since it moves into this scope or out of it. */
export const AppProviders = observer(function AppProviders({ children }: PropsWithChildren) {
  const userId = useUserId().data;
  useNativeEvents();
  useAppState();
  useAppInternetState();
  if (!userId) return children;
  return <SignedIn userId={userId}>{children}</SignedIn>;
});

/** Lets native answers and events arrive. */
function useNativeEvents(): void {
  const { api } = useAppData();
  useEffect(() => {
    if (__TEST__) return;
    const timer = setInterval(() => api.tick(), TICK_INTERVAL_MS);
    return () => clearInterval(timer);
  }, [api]);
}
