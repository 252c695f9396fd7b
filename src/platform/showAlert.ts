import { Alert } from 'react-native';

/** A message of the platform itself, over whatever is shown. */
export const showAlert = (title: string, message: string): void => Alert.alert(title, message);
