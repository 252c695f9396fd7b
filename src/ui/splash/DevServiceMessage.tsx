/*
 * Offers to switch off the developer service when a start drags on. A timer runs while the service
 * is in use outside a production store build; when it ends, the notice appears with a button that
 * stores the setting and then asks for a restart.
 */
import { observer } from 'mobx-react-lite';
import { useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { globalEventEmitter } from '#/base/globalEventEmitter';
import { useAppData } from '#/device/appData';
import { isUsingDevservice, useIsProductionStoreBuild } from '#/device/environment';
import { __skip } from '#/i18n/translate';
import { useTolva } from '#/state';
import { Button } from '../controls/Button';
import { ButtonSize } from '../controls/buttonVocabulary';
import { VStack } from '../primitives/Stack';
import { Text } from '../primitives/Text';
import { TextSize } from '../theme/scales';

const PATIENCE_MS = 5000;

/** A way out for a developer whose developer service doesn't answer. */
export const DevServiceMessage = observer(function DevServiceMessage() {
  const { appConfigState } = useAppData();
  const { bottom } = useSafeAreaInsets();
  const [isShown, setIsShown] = useState(false);
  const isStoreBuild = useIsProductionStoreBuild();
  const isWaiting = isUsingDevservice(useTolva()) && !isStoreBuild;
  // The cleanup clears the timer on unmount, or when the waiting ends, so a start that is over
  // within 5000 ms shows no notice. Once shown, the notice stays until the component unmounts.
  useEffect(() => {
    if (!isWaiting) return;
    const timer = setTimeout(() => setIsShown(true), PATIENCE_MS);
    return () => clearTimeout(timer);
  }, [isWaiting]);

  const disable = async () => {
    // Awaited before the restart is asked for, so that the next start reads the stored setting; if
    // storing fails, no restart is triggered.
    await appConfigState.persistNativeConfig({ useDevService: false });
    globalEventEmitter.emit('triggerRestart');
  };
  if (!isShown) return null;
  return (
    <VStack center style={[styles.notice, { bottom }]}>
      <Text center size={TextSize.Size3}>
        {__skip('Dev Service is enabled.\nMake sure you are connected to VPN.')}
      </Text>
      <Button size={ButtonSize.Small} label={__skip('Disable Dev Service')} onPress={() => void disable()} />
    </VStack>
  );
});

const styles = StyleSheet.create({ notice: { position: 'absolute', start: 0, end: 0 } });
