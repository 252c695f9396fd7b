import { Platform } from 'react-native';

/** The phone system that the app is built for; a browser shows the Android app. */
export const operatingSystem: 'ios' | 'android' = Platform.OS === 'ios' ? 'ios' : 'android';
