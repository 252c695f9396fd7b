/*
 * Draws a screen that is pushed on top of others: the app background, a wrapper that can make way
 * for the keyboard, and a `BaseScreen` whose header is built here from the same props. The header
 * sets a back button, a centred title block and an optional icon button in one row, with extra
 * content and a divider below. The back button and the device's back key both end in the same
 * `goBack`, so a `goBackAction` covers both. The key is heard only while the screen has focus, and
 * it is declined while a sheet is showing.
 */
import { useFocusEffect, useNavigation } from '@react-navigation/native';
import { useCallback, type ReactNode } from 'react';
import { KeyboardAvoidingView, StyleSheet, View, type LayoutChangeEvent } from 'react-native';
import { Icons } from '#/base/icons';
import { __, isRTL } from '#/i18n/translate';
import { sheetState } from '#/overlays/sheetQueue';
import { onBackKey } from '#/platform/backKey';
import { getFontScale } from '#/platform/fontScale';
import { untrackedContext, useTolva } from '#/state';
import { Button } from '../controls/Button';
import { ButtonSize, ButtonVariant } from '../controls/buttonVocabulary';
import { useAppWidth } from '../hooks/useAppWidth';
import { flipIconTransformStyle } from '../icons/Icon';
import { IconSize } from '../icons/IconSize';
import { Divider } from '../primitives/Divider';
import { Headline } from '../primitives/Headline';
import { HStack } from '../primitives/Stack';
import { Text } from '../primitives/Text';
import { estimateWordWidth } from '../primitives/textWidth';
import { TestIdButtons, TestIdContainers } from '../testIds';
import { AppBackground } from '../theme/AppBackground';
import { TextSize } from '../theme/scales';
import { BaseScreen, type BaseScreenProps } from './BaseScreen';
import type { HeaderIconButton } from './TabScreen';

/** Keeps the title in the middle where a button is missing beside it, unless a long word needs the room. */
const MISSING_BUTTON_WIDTH = 50;
/**
 * Only feeds the width estimate; the drawn size comes from `TextSize.Size4`, so the two have to
 * change together.
 */
const TITLE_SIZE = 20;

interface SubScreenHeaderProps {
  /** The back key keeps working. */
  hideGoBack?: boolean;
  title?: string;
  subtitle?: string;
  /** Takes the place of title and subtitle. */
  titleElement?: ReactNode;
  iconButton?: HeaderIconButton;
  /** Between the title row and the divider. */
  headingContent?: ReactNode;
  /** Runs in place of the step back. */
  goBackAction?: () => void;
  onHeaderLayout?: (event: LayoutChangeEvent) => void;
}

/**
 * The two omitted props cannot come from a caller, because the frame supplies the header and draws
 * the background itself.
 */
interface SubScreenProps extends SubScreenHeaderProps, Omit<BaseScreenProps, 'background' | 'headerContent'> {
  keyboardAvoiding?: boolean;
}

/** The frame of every screen that is pushed on top of the tabs. */
export function SubScreen({ keyboardAvoiding = false, ...screen }: SubScreenProps) {
  return (
    <AppBackground>
      <KeyboardAvoidingView behavior="padding" enabled={keyboardAvoiding} style={styles.fill}>
        <BaseScreen {...screen} headerContent={<SubScreenHeader {...screen} />} />
      </KeyboardAvoidingView>
    </AppBackground>
  );
}

function SubScreenHeader({
  hideGoBack,
  title,
  subtitle,
  titleElement,
  iconButton,
  headingContent,
  goBackAction,
  onHeaderLayout,
}: SubScreenHeaderProps) {
  const navigation = useNavigation();
  const tolva = useTolva();
  // Room for both sides is taken off even if only one button is missing: an app width of 390
  // leaves 390 - 100 = 290 points.
  const freeWidth = useAppWidth() - 2 * MISSING_BUTTON_WIDTH;
  // The estimate is per point of font size. A value of 10 gives 10 * 20 = 200 points at font scale
  // 1, which fits into 290; at scale 1.5 it gives 300, so the margins are dropped and the word
  // gets the whole row.
  const hasRoomBeside = estimateWordWidth(title ?? '') * TITLE_SIZE * getFontScale() <= freeWidth;
  // Memoized because the focus effect below depends on it: a new identity takes the back key
  // listener down and sets it up again.
  const goBack = useCallback(() => {
    if (goBackAction) goBackAction();
    else navigation.goBack();
  }, [goBackAction, navigation]);

  // What `onBackKey` returns is handed on as the effect's cleanup, so the listener ends when the
  // screen loses focus.
  useFocusEffect(
    useCallback(
      () =>
        onBackKey(() => {
          // Read at the moment of the press, so it reflects the sheet as it is then. Returning
          // false declines the key, and the screen stays where it is under the sheet.
          if (untrackedContext(() => tolva.get(sheetState).isSheetShowing)) return false;
          goBack();
          return true;
        }),
      [goBack, tolva],
    ),
  );

  // With a back button but no icon button, only the end gets the 50 point margin, which balances
  // the row; with neither button, both sides get it. A `titleElement` gets no margins and has to
  // arrange itself.
  return (
    <View testID={TestIdContainers.screenHeader} onLayout={onHeaderLayout}>
      <HStack gap={0}>
        {!hideGoBack && (
          <Button
            variant={ButtonVariant.Ghost}
            size={ButtonSize.Large}
            icon={Icons.Chevron}
            iconSize={IconSize.Large}
            accessibilityLabel={__('TOVAK-MOBILE_NARRATION_NAVIGATION_BACK')}
            testID={TestIdButtons.goBack}
            style={flipIconTransformStyle(isRTL())}
            onPress={goBack}
          />
        )}
        {titleElement ?? (
          <View
            style={[
              styles.title,
              hideGoBack && hasRoomBeside && { marginStart: MISSING_BUTTON_WIDTH },
              !iconButton && hasRoomBeside && { marginEnd: MISSING_BUTTON_WIDTH },
            ]}
          >
            {title ? (
              <Headline center size={TextSize.Size4} numberOfLines={2}>
                {title}
              </Headline>
            ) : null}
            {subtitle ? (
              <Text center size={TextSize.Size2} numberOfLines={1}>
                {subtitle}
              </Text>
            ) : null}
          </View>
        )}
        {iconButton && (
          <Button
            {...iconButton}
            variant={ButtonVariant.Ghost}
            size={ButtonSize.Large}
            iconSize={IconSize.Large}
            testID={TestIdButtons.headerButton}
          />
        )}
      </HStack>
      {headingContent}
      <Divider />
    </View>
  );
}

/**
 * The title block takes the width that the buttons leave, and its minimum height keeps the row
 * from collapsing when there is neither title nor subtitle.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  title: { flex: 1, minHeight: MISSING_BUTTON_WIDTH, justifyContent: 'center' },
});
