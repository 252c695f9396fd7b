import { View } from 'react-native';
import { Icons } from '#/base/icons';
import { isRTL } from '#/i18n/translate';
import { flipIconTransformStyle, Icon } from './Icon';

/** Points to the end of the line, where a row leads. */
export const ForwardChevron = ({ size }: { size: number }) => (
  <View style={flipIconTransformStyle(!isRTL())}>
    <Icon name={Icons.Chevron} size={size} />
  </View>
);
