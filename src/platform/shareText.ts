import { Share } from 'react-native';

/** Offers the text to the person's other apps. */
export async function shareText(text: string): Promise<void> {
  await Share.share({ message: text });
}
