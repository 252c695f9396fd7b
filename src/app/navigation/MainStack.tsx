import { createDrawerNavigator } from '@react-navigation/drawer';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { useEffect } from 'react';
import { ScreenName } from '#/base/routeNames';
import { usePushNotificationState } from '#/data/push/PushNotificationState';
import { __ } from '#/i18n/translate';
import { AccountScreen } from '#/screens/account/AccountScreen';
import { useTolva } from '#/state';
import { ModalOverlay } from '#/ui/modals/ModalOverlay';
import { SheetOverlay } from '#/ui/sheets/SheetOverlay';
import { ToastOverlay } from '#/ui/toasts/ToastOverlay';
import { allDevSubScreens, allSubScreens } from './routes';
import { Tabs } from './Tabs';

const Stack = createNativeStackNavigator();
const Drawer = createDrawerNavigator();

/** Everything that a signed-in person can reach, and above it the sheets, toasts and dialogs. */
export function MainStack() {
  const tolva = useTolva();
  const push = usePushNotificationState();
  useEffect(() => {
    push.setNavigationReady(true);
    return () => push.setNavigationReady(false);
  }, [push]);
  return (
    <>
      <Stack.Navigator screenOptions={{ headerShown: false }}>
        <Stack.Screen name={ScreenName.DrawerContainer} component={DrawerContainer} />
        <Stack.Group screenOptions={{ presentation: 'card' }}>
          {allSubScreens(Stack)}
          {allDevSubScreens(Stack, tolva)}
        </Stack.Group>
      </Stack.Navigator>
      <SheetOverlay />
      <ToastOverlay />
      <ModalOverlay />
    </>
  );
}

function DrawerContainer() {
  return (
    <Drawer.Navigator
      detachInactiveScreens={false}
      screenOptions={{
        headerShown: false,
        drawerType: 'front',
        overlayAccessibilityLabel: __('BUTTON_CLOSE'),
      }}
      drawerContent={() => <AccountScreen />}
    >
      <Drawer.Screen name={ScreenName.TabContainer} component={Tabs} />
    </Drawer.Navigator>
  );
}
