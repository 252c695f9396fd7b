import { launchImageLibraryAsync } from 'expo-image-picker';
import { operatingSystem } from './operatingSystem';

/** A picture on this device, upright, measured in pixels. */
export interface Photo {
  uri: string;
  width: number;
  height: number;
}

/** A copy of less than full quality is made upright, whichever way the camera was held. */
const COPY_QUALITY = 0.95;

/** An iPhone answers while its picker still leaves, which takes half of this, and drops what is to be shown meanwhile. */
const PICKER_LEAVES_MS = operatingSystem === 'ios' ? 1000 : 0;

/** Lets the person choose one of their photos; nothing when they change their mind. */
export async function choosePhoto(): Promise<Photo | undefined> {
  const { assets } = await launchImageLibraryAsync({
    mediaTypes: ['images'],
    quality: COPY_QUALITY,
  }).finally(() => new Promise((resolve) => setTimeout(resolve, PICKER_LEAVES_MS)));
  const photo = assets?.[0];
  if (photo && !photo.width) throw new Error('The file is no picture that can be shown here');
  return photo;
}
