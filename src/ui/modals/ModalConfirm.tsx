import { useState, type ComponentProps } from 'react';
import { StyleSheet, useWindowDimensions } from 'react-native';
import { __ } from '#/i18n/translate';
import { Button } from '../controls/Button';
import { ButtonVariant } from '../controls/buttonVocabulary';
import { Headline } from '../primitives/Headline';
import { VStack } from '../primitives/Stack';
import { Text } from '../primitives/Text';
import { TestIdButtons, TestIdContainers } from '../testIds';
import { CoreColor } from '../theme/colors';
import { CoreBorderRadius, DimensionSpace, TextSize } from '../theme/scales';
import type { Theme } from '../theme/themes';
import { useThemeStyles } from '../theme/useTheme';
import { BaseModal } from './BaseModal';

const SHARE_OF_WINDOW = 0.8;
const WIDEST_CARD = 344;

export interface ModalConfirmProps {
  title?: string;
  message?: string;
  confirmButtonProps: ComponentProps<typeof Button> & { label: string; onPress: () => void };
  /** Only tells something: there is nothing to cancel. */
  isNotice?: boolean;
}

/** Asks for a yes before something that is hard to undo. */
export function ModalConfirm({ title, message, confirmButtonProps, isNotice }: ModalConfirmProps) {
  const { styles } = useThemeStyles(createStyles);
  const { width } = useWindowDimensions();
  const [isVisible, setVisible] = useState(true);
  const hide = () => setVisible(false);
  const confirm = () => {
    // The buttons still take presses while the dialog slides away.
    if (!isVisible) return;
    hide();
    confirmButtonProps.onPress();
  };

  return (
    <BaseModal isVisible={isVisible} onClose={hide} testID={TestIdContainers.modalConfirm}>
      <VStack center style={[styles.card, { width: Math.min(width * SHARE_OF_WINDOW, WIDEST_CARD) }]}>
        {title ? (
          <Headline center size={TextSize.Size4}>
            {title}
          </Headline>
        ) : null}
        {message ? (
          <Text center size={TextSize.Size2} color={CoreColor.TextIconShade}>
            {message}
          </Text>
        ) : null}
        <VStack style={styles.buttons}>
          <Button {...confirmButtonProps} testID={TestIdButtons.confirm} onPress={confirm} />
          {!isNotice && (
            <Button
              variant={ButtonVariant.Secondary}
              label={__('TOVAK-MOBILE_FRIEND-REQUESTS_CTA_CANCEL')}
              testID={TestIdButtons.cancelRequestCTA}
              onPress={hide}
            />
          )}
        </VStack>
      </VStack>
    </BaseModal>
  );
}

const createStyles = ({ coreColors }: Theme) =>
  StyleSheet.create({
    card: {
      borderRadius: CoreBorderRadius.Large,
      borderWidth: 1,
      borderColor: coreColors[CoreColor.TransparentLight50],
      backgroundColor: coreColors[CoreColor.ModalBackground],
      paddingHorizontal: DimensionSpace.Large,
      paddingVertical: DimensionSpace.Medium,
    },
    buttons: { alignSelf: 'stretch', paddingTop: DimensionSpace.Large },
  });
