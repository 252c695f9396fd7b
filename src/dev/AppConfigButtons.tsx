/*
 * Renders a horizontally scrolling strip of small buttons that lead to the developer tools: one
 * opens the feature toggle modal, the others navigate to the config and log screens. The buttons
 * are entries of one array, spread into Button as props. In a production store build the component
 * renders nothing.
 */
import { ScrollView, StyleSheet } from 'react-native';
import { Icons } from '#/base/icons';
import { ScreenName } from '#/base/routeNames';
import { useIsProductionStoreBuild } from '#/device/environment';
import { __skip } from '#/i18n/translate';
import { globalNavigate } from '#/overlays/navigation';
import { Button } from '#/ui/controls/Button';
import { ButtonSize, ButtonVariant } from '#/ui/controls/buttonVocabulary';
import { DimensionSpace } from '#/ui/theme/scales';
import { useFeatureToggleModal } from './FeatureToggleModal';

/** The way into the developer tools. Store builds have none. */
export function AppConfigButtons() {
  // Called before the early return below, because React needs the same hooks in the same order on
  // each render; the build check in the condition is a hook too.
  const showFeatureToggles = useFeatureToggleModal();
  if (useIsProductionStoreBuild()) return null;
  // The testID doubles as the React key, so it has to differ between entries.
  const buttons = [
    {
      label: __skip('Feature Toggles'),
      icon: Icons.Pen,
      testID: 'feature_toggles',
      onPress: showFeatureToggles,
    },
    {
      label: __skip('Config'),
      icon: Icons.MoreDots,
      testID: 'modal_appconfig',
      onPress: () => globalNavigate(ScreenName.DevConfig),
    },
    {
      label: __skip('Logs'),
      icon: Icons.Document,
      testID: 'modal_devlog',
      onPress: () => globalNavigate(ScreenName.DevLog),
    },
  ];
  return (
    <ScrollView
      horizontal
      bounces={false}
      showsHorizontalScrollIndicator={false}
      style={styles.strip}
      contentContainerStyle={styles.row}
    >
      {buttons.map((button) => (
        <Button
          key={button.testID}
          isInline
          size={ButtonSize.Small}
          variant={ButtonVariant.Secondary}
          {...button}
        />
      ))}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  strip: { flexGrow: 0, maxWidth: '100%' },
  row: {
    gap: DimensionSpace.Small,
    paddingVertical: DimensionSpace.Smaller,
  },
});
