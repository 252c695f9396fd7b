/*
 * Lists the settings screens, the legal pages and the sign-out button, with extra rows on builds
 * that aren't production. Settings rows navigate within the app, while legal rows open an address.
 * Signing out and developer mode both live in shared state: a press starts the change, and the
 * screen shows it once that state has changed.
 */
import { observer } from 'mobx-react-lite';
import { useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icons } from '#/base/icons';
import { openPage } from '#/base/openPage';
import { ScreenName } from '#/base/routeNames';
import { useUser } from '#/data/user/userState';
import { isProductionBuild, useAppLocalConfigState, useIsDeveloperMode } from '#/device/environment';
import { __, __skip } from '#/i18n/translate';
import { globalNavigate } from '#/overlays/navigation';
import { isSigningOutState } from '#/presence/presenceSession';
import { useTolva, useTolvaGet } from '#/state';
import { Button } from '#/ui/controls/Button';
import { ButtonVariant } from '#/ui/controls/buttonVocabulary';
import { SubScreen } from '#/ui/frames/SubScreen';
import { ContentRow } from '#/ui/rows/ContentRow';
import { TestIdButtons, TestIdScreens } from '#/ui/testIds';
import { CoreColor } from '#/ui/theme/colors';
import { DimensionSpace } from '#/ui/theme/scales';
import { getLegalPages } from './legalPages';
import { useUserSignOut } from './useUserSignOut';

export const SettingsScreen = observer(function SettingsScreen() {
  const tolva = useTolva();
  // Undefined while there is no user data, and passed on as such. Once there is data, tokenInfo
  // must be there too.
  const accessToken = useUser().data?.tokenInfo.accessToken;
  // The pages are made with the token, so they are rebuilt when it changes. Between other renders
  // the list stays the same object.
  const legalPages = useMemo(() => getLegalPages(accessToken), [accessToken]);
  const signOut = useUserSignOut();
  // Read from shared state rather than set by the press, so the button also shows a sign-out that
  // was started elsewhere.
  const isSigningOut = useTolvaGet(isSigningOutState);
  // Also settles which row closes the group: without developer rows it is the languages row,
  // otherwise DeveloperRows marks its own last one.
  const hasDeveloperRows = !isProductionBuild(tolva);
  return (
    <SubScreen
      name={ScreenName.Settings}
      title={__('TOVAK-MOBILE_ACCOUNT_SETTINGS_TITLE')}
      testID={TestIdScreens.settings}
    >
      <ContentRow
        titleIcon={Icons.Notification}
        title={__('TOVAK-MOBILE_ACCOUNT_SETTINGS_SECTION-LABEL_PUSH-NOTIFICATIONS')}
        onPress={() => globalNavigate(ScreenName.PushNotifications)}
      />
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
      <View style={styles.legal}>
        {legalPages.map(({ title, address }, index) => (
          <ContentRow
            key={address}
            isLastItem={index === legalPages.length - 1}
            title={title}
            titleColor={CoreColor.TextIconShade}
            onPressIconElement={null}
            onPress={() => openPage(address)}
          />
        ))}
      </View>
      <Button
        isInline
        variant={ButtonVariant.Tertiary}
        label={__('TOVAK-MOBILE_ACCOUNT_SETTINGS_SIGN-OUT_CTA')}
        isLoading={isSigningOut}
        testID={TestIdButtons.signOut}
        style={styles.signOut}
        onPress={signOut}
      />
    </SubScreen>
  );
});

/**
 * One row carries isLastItem in either mode: the toggle while developer mode is off, the DevGuide
 * row while it is on.
 */
const DeveloperRows = observer(function DeveloperRows() {
  const config = useAppLocalConfigState();
  // The toggle's title names what a press will do, not the present state: with the mode on it
  // reads 'Disable Developer mode', and the press persists false.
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

/**
 * The automatic top margin takes up the free height of a flex column, which moves the legal pages
 * and the button after them to the bottom when the rows above are few.
 */
const styles = StyleSheet.create({
  legal: { marginTop: 'auto', paddingTop: DimensionSpace.Larger },
  signOut: { alignSelf: 'center', marginVertical: DimensionSpace.Large },
});
