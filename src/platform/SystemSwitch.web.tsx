import { Switch, type SwitchProps } from 'react-native';

/** The browser's switch takes the colour of a thumb that is on by another name. */
export function SystemSwitch(props: SwitchProps) {
  const thumb = { activeThumbColor: props.thumbColor };
  return <Switch {...props} {...thumb} />;
}
