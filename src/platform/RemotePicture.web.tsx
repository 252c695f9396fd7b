import { StyleSheet, View } from 'react-native';
import type { RemotePictureProps } from './RemotePicture';

/**
 * The browser's own element. The library's one loads each picture three times and measures it with all that is around
 * it, which lists of many pictures feel.
 */
export const RemotePicture = ({ uri, onError, testID, style }: RemotePictureProps) => (
  <View testID={testID} style={[styles.frame, style]}>
    <img src={uri} alt="" draggable={false} onError={onError} style={cover} />
  </View>
);

const cover = { width: '100%', height: '100%', objectFit: 'cover' } as const;
const styles = StyleSheet.create({ frame: { overflow: 'hidden' } });
