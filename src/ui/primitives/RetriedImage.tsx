import { Image, type ImageProps } from 'react-native';
import { useLoadRetry } from '../hooks/useLoadRetry';

/** A picture that is tried again when it failed to load. */
export function RetriedImage(props: ImageProps) {
  const { source } = props;
  const uri = typeof source === 'object' && 'uri' in source ? source.uri : undefined;
  const { key, onError } = useLoadRetry(uri);
  return <Image key={key} {...props} onError={onError} />;
}
