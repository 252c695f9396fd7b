import { useEffect } from 'react';
import { LOG_ERROR_INTERNAL } from '#/base/logging';
import { isProductionStoreBuild } from '#/device/environment';
import { onNativeEvent } from '#/platform/nativeModule';
import { showAlert } from '#/platform/showAlert';
import { useTolva } from '#/state';
import { useMetricClient } from '#/telemetry/metricClientState';

/** An assertion of the native part never stops the app; it is reported, and shown outside store builds. */
export function useAssertionErrorHandler(): void {
  const tolva = useTolva();
  const metricClient = useMetricClient();
  useEffect(
    () =>
      onNativeEvent('assert', (assertion) => {
        LOG_ERROR_INTERNAL('Assertion error', assertion);
        metricClient.addEvent({ eventType: 'tovak_mobile_asserts', message: assertion.message });
        if (!isProductionStoreBuild(tolva)) showAlert('Assertion error', JSON.stringify(assertion, null, 2));
      }),
    [metricClient, tolva],
  );
}
