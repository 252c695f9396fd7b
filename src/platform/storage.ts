import AsyncStorage from '@react-native-async-storage/async-storage';

/** The device's key-value storage of plain texts. Operations complete in the order in which they were asked for. */
export const deviceStorage = {
  getItem: (key: string): Promise<string | null> => AsyncStorage.getItem(key),
  setItem: (key: string, text: string): Promise<void> => AsyncStorage.setItem(key, text),
  removeItem: (key: string): Promise<void> => AsyncStorage.removeItem(key),
  /** Answers in the order of `keys`. */
  getMany: async (keys: readonly string[]): Promise<(string | null)[]> =>
    (await AsyncStorage.multiGet(keys)).map(([, text]) => text),
};
