import { observer } from 'mobx-react-lite';
import type { ComponentType, PropsWithChildren, ReactNode } from 'react';
import { ProductInfoProvider } from '#/data/products/ProductInfoProvider';
import { PushNotificationsProvider } from '#/data/push/PushNotificationsProvider';
import { SeenStateProvider } from '#/data/seenState/SeenStateProvider';
import { useUserId } from '#/data/user/userState';
import { PresenceProvider } from '#/presence/PresenceProvider';
import {
  BlockListProvider,
  FriendInvitesProvider,
  MutualFriendsProvider,
  OrvelFriendsProvider,
} from '#/social/providers';
import { VeskClientProvider } from '#/telemetry/VeskClientProvider';

/** What runs while somebody is signed in, outermost first. Each starts its work when shown and ends it when gone. */
const signedInProviders: readonly ComponentType<{ children: ReactNode }>[] = [
  VeskClientProvider,
  PushNotificationsProvider,
  SeenStateProvider,
  ProductInfoProvider,
  PresenceProvider,
  OrvelFriendsProvider,
  FriendInvitesProvider,
  BlockListProvider,
  MutualFriendsProvider,
];

/** The content is built anew at each sign-in and sign-out, since it moves into these scopes or out of them. */
export const AppProviders = observer(function AppProviders({ children }: PropsWithChildren) {
  if (!useUserId().data) return children;
  return signedInProviders.reduceRight<ReactNode>(
    (content, Provider) => <Provider>{content}</Provider>,
    children,
  );
});
