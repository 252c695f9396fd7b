/*
 * Starts push settings and push notifications once a user id is known, and again when the id
 * changes. The settings load isn't awaited, since init handles its own failures.
 */
import { observer } from 'mobx-react-lite';
import { type PropsWithChildren, useEffect } from 'react';
import { useUserId } from '../user/userState';
import { usePushNotificationState } from './PushNotificationState';
import { usePushSettingsState } from './PushSettingsState';

export const PushNotificationsProvider = observer(function PushNotificationsProvider({
  children,
}: PropsWithChildren) {
  const push = usePushNotificationState();
  const settings = usePushSettingsState();
  const userId = useUserId().data;
  useEffect(() => {
    if (!userId) return;
    void settings.init(userId);
    push.init();
  }, [push, settings, userId]);
  return children;
});
