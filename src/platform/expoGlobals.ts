/** On a phone the native shell provides what the Expo modules share. */
export {};
