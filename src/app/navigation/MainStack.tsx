/*
 * Lays out the signed-in app as a stack whose first screen is a drawer around the tabs, with the
 * other screens pushed over both. The overlays come after the stack, so sheets cover screens,
 * toasts cover sheets and dialogs cover them all. The drawer holds the account screen, which gets
 * the navigation of the drawer and of the stack around it.
 */
import { createDrawerNavigator, useDrawerStatus } from '@react-navigation/drawer';
import { useNavigation } from '@react-navigation/native';
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { ScreenName } from '#/base/routeNames';
import { __ } from '#/i18n/translate';
import { createStackNavigator } from '#/platform/stackNavigator';
import { usePushNotificationState } from '#/push/PushNotificationState';
import { AccountScreen, type AccountScreenProps } from '#/screens/account/AccountScreen';
import { useTolva } from '#/state';
import { Pressable } from '#/ui/controls/Pressable';
import { Coverable } from '#/ui/frames/Coverable';
import { useWhenIdle } from '#/ui/hooks/useWhenIdle';
import { ModalOverlay } from '#/ui/modals/ModalOverlay';
import { SheetOverlay } from '#/ui/sheets/SheetOverlay';
import { ToastOverlay } from '#/ui/toasts/ToastOverlay';
import { allDevSubScreens } from './devRoutes';
import { allSubScreens } from './routes';
import { Tabs } from './Tabs';

const Stack = createStackNavigator();
const Drawer = createDrawerNavigator();

/** Everything that a signed-in person can reach, and above it the sheets, toasts and dialogs. */
export function MainStack() {
  const tolva = useTolva();
  const push = usePushNotificationState();
  useEffect(() => {
    // The effect runs after the stack below has mounted, so push hears that navigation is ready
    // when there is something to navigate in. Unmounting takes it back.
    push.setNavigationReady(true);
    return () => push.setNavigationReady(false);
  }, [push]);
  return (
    <>
      <Coverable isBelowSheets>
        <Stack.Navigator screenOptions={{ headerShown: false }}>
          <Stack.Screen name={ScreenName.DrawerContainer} component={DrawerContainer} />
          <Stack.Group screenOptions={{ presentation: 'card' }}>
            {allSubScreens(Stack)}
            {allDevSubScreens(Stack, tolva)}
          </Stack.Group>
        </Stack.Navigator>
      </Coverable>
      <SheetOverlay />
      <ToastOverlay />
      <ModalOverlay />
    </>
  );
}

function DrawerContainer() {
  // Read outside the drawer, so this is the stack's navigation. The one that drawerContent
  // receives is the drawer's own and can close it.
  const rootNavigation = useNavigation<AccountScreenProps['rootNavigation']>();
  return (
    <Drawer.Navigator
      detachInactiveScreens={false}
      screenOptions={{
        headerShown: false,
        drawerType: 'front',
        // The navigator's own way out takes an impatient finger's second tap. The drawer covers it with another.
        drawerStyle: styles.drawer,
        overlayStyle: styles.overlay,
        overlayAccessibilityLabel: __('BUTTON_CLOSE'),
      }}
      drawerContent={({ navigation }) => (
        <AccountDrawer navigation={navigation} rootNavigation={rootNavigation} />
      )}
    >
      <Drawer.Screen name={ScreenName.TabContainer} component={Tabs} />
    </Drawer.Navigator>
  );
}

function AccountDrawer(navigations: AccountScreenProps) {
  const isHidden = useDrawerStatus() === 'closed';
  const isDrawnAhead = useWhenIdle();
  // Closed and not yet idle draws nothing, which spares the first drawing of the tabs. Closed and
  // idle draws the account screen hidden, ready for the first opening. An open drawer is drawn at
  // once, idle or not.
  if (isHidden && !isDrawnAhead) return null;
  return (
    <View aria-hidden={isHidden} style={styles.row}>
      <View style={styles.panel}>
        <AccountScreen {...navigations} />
      </View>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={__('BUTTON_CLOSE')}
        style={styles.beside}
        onPress={() => navigations.navigation.closeDrawer()}
      />
    </View>
  );
}

/**
 * The drawer takes the full width and its row divides it. On a screen 800 wide the panel gets its
 * 360 and the closing area the other 440. On one 390 wide that area keeps its minimum of 56, and
 * the panel shrinks to 334.
 */
const styles = StyleSheet.create({
  drawer: { width: '100%', backgroundColor: 'transparent' },
  // It only dims: no room is left for its button, which screen readers would find beside the drawer's own.
  overlay: { pointerEvents: 'none', paddingStart: '100%' },
  row: { flex: 1, flexDirection: 'row' },
  panel: { width: 360, flexShrink: 1 },
  beside: { flex: 1, minWidth: 56 },
});
