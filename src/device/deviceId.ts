import { deviceStorage } from '#/platform/storage';

export const KV_METRIC_DEVICE_ID = 'metric-device-id';
export const KV_METRIC_DEVICE_ID_LENGTH = 32;
const DEFAULT_LENGTH = 16;
const ALPHABET = '0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ';

/** A random text that tells things apart; it is no secret. */
export const generateId = (length = DEFAULT_LENGTH): string =>
  Array.from({ length }, () => ALPHABET[Math.floor(Math.random() * ALPHABET.length)]).join('');

/** The id under which this installation reports its metrics, made at the first start. */
export async function getMetricDeviceId(): Promise<{ deviceId: string; isFirstBoot: boolean }> {
  const stored = await deviceStorage.getItem(KV_METRIC_DEVICE_ID);
  const isFirstBoot = !stored;
  if (stored?.length === KV_METRIC_DEVICE_ID_LENGTH) return { deviceId: stored, isFirstBoot };
  const deviceId = generateId(KV_METRIC_DEVICE_ID_LENGTH);
  deviceStorage
    .setItem(KV_METRIC_DEVICE_ID, deviceId)
    .catch((error: unknown) => console.error('Failed to store the device id', error));
  return { deviceId, isFirstBoot };
}
