import { Platform, type SwitchProps } from 'react-native';
import { SystemSwitch } from '#/platform/SystemSwitch';
import { CoreColor } from '../theme/colors';
import type { Theme } from '../theme/themes';
import { useTheme } from '../theme/useTheme';

const iosColors = ({ coreColors }: Theme): SwitchProps => ({
  ios_backgroundColor: coreColors[CoreColor.NeutralDark400],
});

/** Given colours, the system's switch no longer shows by itself that it is disabled. */
const androidColors = ({ coreColors }: Theme, isOn: boolean, isDisabled: boolean): SwitchProps => ({
  style: isDisabled && { opacity: 0.5 },
  trackColor: { true: coreColors[CoreColor.Green900], false: coreColors[CoreColor.NeutralDark400] },
  thumbColor: coreColors[isOn ? CoreColor.Green500 : CoreColor.FoundationLight],
});

/** The platform's switch in the theme's colours; the caller's own win. */
export function Switch(props: SwitchProps) {
  const { theme } = useTheme();
  const { value = false, disabled = false } = props;
  const colors = Platform.OS === 'ios' ? iosColors(theme) : androidColors(theme, value, disabled);
  return <SystemSwitch {...colors} {...props} />;
}
