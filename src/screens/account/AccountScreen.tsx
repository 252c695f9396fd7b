import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Icons } from '#/base/icons';
import { ScreenName } from '#/base/routeNames';
import { AppConfigButtons } from '#/dev/AppConfigButtons';
import { __ } from '#/i18n/translate';
import { globalNavigate } from '#/overlays/navigation';
import { ContentRow } from '#/ui/rows/ContentRow';
import { AppBackground } from '#/ui/theme/AppBackground';
import { DimensionSpace } from '#/ui/theme/scales';

/** The page of the account drawer. */
export function AccountScreen() {
  const { top } = useSafeAreaInsets();
  return (
    <AppBackground>
      <View style={[styles.rows, { paddingTop: top + DimensionSpace.Medium }]}>
        <ContentRow
          isLastItem
          titleIcon={Icons.Settings}
          title={__('TOVAK-MOBILE_ACCOUNT_SETTINGS_TITLE')}
          onPress={() => globalNavigate(ScreenName.Settings)}
        />
        <View style={styles.footer}>
          <AppConfigButtons />
        </View>
      </View>
    </AppBackground>
  );
}

const styles = StyleSheet.create({
  rows: { flex: 1, paddingHorizontal: DimensionSpace.Medium },
  footer: { marginTop: 'auto' },
});
