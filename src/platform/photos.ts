import { launchImageLibraryAsync } from 'expo-image-picker';

/** A picture on this device, upright, measured in pixels. */
export interface Photo {
  uri: string;
  width: number;
  height: number;
}

/** A copy of less than full quality is made upright, whichever way the camera was held. */
const COPY_QUALITY = 0.95;

/** Lets the person choose one of their photos; nothing when they change their mind. */
export async function choosePhoto(): Promise<Photo | undefined> {
  const { assets } = await launchImageLibraryAsync({ mediaTypes: ['images'], quality: COPY_QUALITY });
  const photo = assets?.[0];
  if (photo && !photo.width) throw new Error('The file is no picture that can be shown here');
  return photo;
}
