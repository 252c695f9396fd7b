import { StyleSheet } from 'react-native';
import { Icons } from '#/base/icons';
import { ScreenName } from '#/base/routeNames';
import { __ } from '#/i18n/translate';
import { globalNavigate } from '#/overlays/navigation';
import { Button } from '#/ui/controls/Button';
import { ButtonVariant } from '#/ui/controls/buttonVocabulary';
import { SubScreen } from '#/ui/frames/SubScreen';
import { ContentRow } from '#/ui/rows/ContentRow';
import { TestIdButtons, TestIdScreens } from '#/ui/testIds';
import { DimensionSpace } from '#/ui/theme/scales';
import { useUserSignOut } from './useUserSignOut';

export function SettingsScreen() {
  const signOut = useUserSignOut();
  return (
    <SubScreen
      name={ScreenName.Settings}
      title={__('TOVAK-MOBILE_ACCOUNT_SETTINGS_TITLE')}
      testID={TestIdScreens.settings}
    >
      <ContentRow
        titleIcon={Icons.Block}
        title={__('TOVAK-MOBILE_ACCOUNT_SETTINGS_SECTION-LABEL_BLOCKED-PLAYERS')}
        onPress={() => globalNavigate(ScreenName.BlockedPlayers)}
      />
      <ContentRow
        isLastItem
        titleIcon={Icons.Globe}
        title={__('TOVAK-MOBILE_ACCOUNT_SETTINGS_SECTION-LABEL_LANGUAGES')}
        onPress={() => globalNavigate(ScreenName.Languages)}
      />
      <Button
        isInline
        variant={ButtonVariant.Tertiary}
        label={__('TOVAK-MOBILE_ACCOUNT_SETTINGS_SIGN-OUT_CTA')}
        testID={TestIdButtons.signOut}
        style={styles.signOut}
        onPress={signOut}
      />
    </SubScreen>
  );
}

const styles = StyleSheet.create({ signOut: { alignSelf: 'center', marginTop: DimensionSpace.Large } });
