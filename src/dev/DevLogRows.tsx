/*
 * Renders the entries of the developer log as rows with type, age, number and message, or a
 * placeholder when there are none. The entries come from the devLog store, which is observed, so
 * the rows follow its changes. Filters passed by a caller are handed to that store while the rows
 * are mounted.
 */
import { observer } from 'mobx-react-lite';
import { useEffect } from 'react';
import { StyleSheet } from 'react-native';
import { Icons } from '#/base/icons';
import { __skip } from '#/i18n/translate';
import { type DevLogType, useDevLog } from '#/telemetry/devLog';
import { Divider } from '#/ui/primitives/Divider';
import { HStack, VStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { EmptyArea } from '#/ui/states/EmptyArea';
import { CoreColor } from '#/ui/theme/colors';
import { DimensionSpace, TextSize } from '#/ui/theme/scales';

/** The developer log, newest first; `filters` fixes the selection while it is shown. */
export const DevLogRows = observer(function DevLogRows({ filters }: { filters?: ReadonlySet<DevLogType> }) {
  const devLog = useDevLog();
  // A missing or empty set leaves the store's own filters in charge. The cleanup lifts the
  // override on unmount and before another set is applied, so callers should pass a stable Set:
  // one built anew in each render would lift and set the override every time.
  useEffect(() => {
    if (!filters?.size) return;
    devLog.setFiltersOverride(filters);
    return () => devLog.setFiltersOverride(undefined);
  }, [devLog, filters]);

  if (devLog.logs.length === 0) {
    return (
      <EmptyArea
        icon={Icons.Notification}
        title={__skip('No logs found')}
        body={__skip('Wait for data or redefine your filters')}
      />
    );
  }
  // Taken once per render, so the rows measure their age from the same moment; the ages move on
  // only with the next render. An entry made 2500 ms before reads '2.5 sec ago'.
  const now = Date.now();
  return (
    <VStack style={styles.rows}>
      {devLog.logs.map(({ uid, type, ts, message }) => (
        <VStack key={uid} gap={DimensionSpace.Smaller}>
          <HStack style={styles.heading}>
            <Text size={TextSize.Size4} color={CoreColor.TextIconShade}>
              {type}
            </Text>
            <Text size={TextSize.Size4} color={CoreColor.TextIconShade}>
              {`${(now - ts) / 1000} sec ago`}
            </Text>
          </HStack>
          <HStack>
            <Text bold size={TextSize.Size3} style={styles.number}>{`#${uid}`}</Text>
            <Text size={TextSize.Size3}>{message}</Text>
          </HStack>
          <Divider />
        </VStack>
      ))}
    </VStack>
  );
});

const styles = StyleSheet.create({
  rows: { marginHorizontal: DimensionSpace.Medium },
  heading: { justifyContent: 'space-between' },
  number: { minWidth: 20 },
});
