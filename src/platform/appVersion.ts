import { nativeApplicationVersion } from 'expo-application';
import { expo } from '../../app.json';

/** The version of the installed app, which can be older than the script that runs in it. */
export const appVersion: string = nativeApplicationVersion ?? expo.version;
