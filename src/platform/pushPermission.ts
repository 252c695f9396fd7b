import { Linking, PermissionsAndroid, Platform, PushNotificationIOS } from 'react-native';

/** "unavailable": nobody is signed in whom a notification could reach. */
export type PushPermission = 'granted' | 'denied' | 'unavailable';

/** Before this version of Android every app may notify. */
const ANDROID_WITH_PERMISSION = 33;
const { POST_NOTIFICATIONS } = PermissionsAndroid.PERMISSIONS;
const isAlwaysGranted = Platform.OS === 'android' && Platform.Version < ANDROID_WITH_PERMISSION;

const toPermission = (isGranted: boolean | undefined): PushPermission => (isGranted ? 'granted' : 'denied');

/** On iOS the phone app's shell has to link React Native's push notifications; without them every answer is a failure. */
export async function checkPushPermission(): Promise<PushPermission> {
  if (isAlwaysGranted) return 'granted';
  if (Platform.OS === 'android') return toPermission(await PermissionsAndroid.check(POST_NOTIFICATIONS));
  return new Promise((resolve) =>
    PushNotificationIOS.checkPermissions(({ alert }) => resolve(toPermission(alert))),
  );
}

/** The system asks the person, once in the life of the app. */
export async function requestPushPermission(): Promise<PushPermission> {
  if (isAlwaysGranted) return 'granted';
  if (Platform.OS === 'android') {
    return toPermission((await PermissionsAndroid.request(POST_NOTIFICATIONS)) === 'granted');
  }
  const { alert } = await PushNotificationIOS.requestPermissions({ alert: true, sound: true, badge: true });
  return toPermission(alert);
}

/** The app's page of the system settings, where the person can change their mind. */
export const openSystemSettings = (): Promise<void> => Linking.openSettings();
