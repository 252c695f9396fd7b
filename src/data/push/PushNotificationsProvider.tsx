import { observer } from 'mobx-react-lite';
import { type PropsWithChildren, useEffect } from 'react';
import { useUserId } from '../user/userState';
import { usePushNotificationState } from './PushNotificationState';

export const PushNotificationsProvider = observer(function PushNotificationsProvider({
  children,
}: PropsWithChildren) {
  const push = usePushNotificationState();
  const userId = useUserId().data;
  useEffect(() => {
    if (userId) push.init();
  }, [push, userId]);
  return children;
});
