import { observer } from 'mobx-react-lite';
import { StyleSheet } from 'react-native';
import { Icons } from '#/base/icons';
import { ScreenName } from '#/base/routeNames';
import { isProductionBuild, useAppLocalConfigState, useIsDeveloperMode } from '#/device/environment';
import { __, __skip } from '#/i18n/translate';
import { globalNavigate } from '#/overlays/navigation';
import { useTolva } from '#/state';
import { Button } from '#/ui/controls/Button';
import { ButtonVariant } from '#/ui/controls/buttonVocabulary';
import { SubScreen } from '#/ui/frames/SubScreen';
import { ContentRow } from '#/ui/rows/ContentRow';
import { TestIdButtons, TestIdScreens } from '#/ui/testIds';
import { DimensionSpace } from '#/ui/theme/scales';
import { useUserSignOut } from './useUserSignOut';

export function SettingsScreen() {
  const tolva = useTolva();
  const signOut = useUserSignOut();
  const hasDeveloperRows = !isProductionBuild(tolva);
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
        isLastItem={!hasDeveloperRows}
        titleIcon={Icons.Globe}
        title={__('TOVAK-MOBILE_ACCOUNT_SETTINGS_SECTION-LABEL_LANGUAGES')}
        onPress={() => globalNavigate(ScreenName.Languages)}
      />
      {hasDeveloperRows && <DeveloperRows />}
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

const DeveloperRows = observer(function DeveloperRows() {
  const config = useAppLocalConfigState();
  const isDeveloperMode = useIsDeveloperMode();
  return (
    <>
      <ContentRow
        isLastItem={!isDeveloperMode}
        titleIcon={isDeveloperMode ? Icons.Check : Icons.Dev}
        title={__skip(isDeveloperMode ? 'Disable Developer mode' : 'Enable Developer mode')}
        description={__skip(
          'In developer mode extra information and features are available throughout the App.',
        )}
        onPress={() => void config.persistJsConfig({ useDeveloperMode: !isDeveloperMode })}
      />
      {isDeveloperMode && (
        <ContentRow
          isLastItem
          titleIcon={Icons.Dev}
          title={__skip('[DEV] Go to DevGuide')}
          onPress={() => globalNavigate(ScreenName.DevGuide)}
        />
      )}
    </>
  );
});

const styles = StyleSheet.create({ signOut: { alignSelf: 'center', marginTop: DimensionSpace.Large } });
