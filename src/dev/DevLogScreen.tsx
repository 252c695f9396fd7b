/*
 * Shows the session log under a bar of chips, which toggle the filter of a log type, copy the log
 * to the clipboard or clear it. The chips act on the same devLog store that DevLogRows reads, so
 * the list follows without any props. Opening the screen also adds entries about the languages in
 * use to that log.
 */
import { observer } from 'mobx-react-lite';
import { useEffect } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { errorHandler } from '#/base/errorHandler';
import { ScreenName } from '#/base/routeNames';
import { getCurrentLocale } from '#/i18n/locale';
import { __skip } from '#/i18n/translate';
import { preferredLocales } from '#/platform/deviceLocale';
import { DevLogType, useDevLog } from '#/telemetry/devLog';
import { Chip } from '#/ui/controls/Chip';
import { SubScreen } from '#/ui/frames/SubScreen';
import { DimensionSpace } from '#/ui/theme/scales';
import { DevLogRows } from './DevLogRows';

export const DevLogScreen = observer(function DevLogScreen() {
  const devLog = useDevLog();
  useReportInfoInLog();
  // A type without a count in stats shows 0, so its chip is there before its first entry. A failed
  // export goes to errorHandler, as nothing awaits the promise.
  return (
    <SubScreen skipPadding name={ScreenName.DevLog} title={__skip('Session log')}>
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        style={styles.bar}
        contentContainerStyle={styles.chips}
      >
        {Object.values(DevLogType).map((type) => (
          <Chip
            key={type}
            label={`${type} (${devLog.stats.get(type) ?? 0})`}
            isSelected={devLog.filters.has(type)}
            onPress={() => devLog.toggleFilter(type)}
          />
        ))}
        <Chip
          label={__skip('Share')}
          onPress={() =>
            void devLog.exportLogsToClipboard().catch((error) => errorHandler(error, 'Share log'))
          }
        />
        <Chip label="X" onPress={() => devLog.clear()} />
      </ScrollView>
      <DevLogRows />
    </SubScreen>
  );
});

/**
 * Runs as an effect, because adding an entry changes the observed store and must not happen during
 * a render.
 */
function useReportInfoInLog() {
  const devLog = useDevLog();
  useEffect(() => {
    const log = (message: string) => devLog.addLog({ type: DevLogType.App, message });
    log(`Using language: ${getCurrentLocale()}`);
    // The tags are put in lower case and joined: en-US and de-DE give 'en-us,de-de'.
    log(
      `Phone languages: ${preferredLocales()
        .map(({ languageTag }) => languageTag.toLowerCase())
        .join(',')}`,
    );
    return () => log('App stopped');
  }, [devLog]);
}

const styles = StyleSheet.create({
  bar: { flexGrow: 0 },
  chips: { gap: DimensionSpace.Small, margin: DimensionSpace.Medium },
});
