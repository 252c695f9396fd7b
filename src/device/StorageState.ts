import { Turns } from '#/base/Turns';
import { deviceStorage } from '#/platform/storage';
import { tolvaSingleton } from '#/state';

export enum StorageSimpleKey {
  NOTIFICATION_PERMISSION_REMINDER_KEY = 'push-notification-permission',
  ONBOARDING_KEY = 'onboarding',
  PUSH_SETTINGS = 'push-settings',
  FRIEND_RECO_NUDGE = 'friend-reco-nudge',
}

/** A function gives the key anew at each operation, so that it can follow the signed-in user. */
export type StorageKey = string | (() => string);

/** Records kept as JSON texts on the device. The operations of one key happen in the order in which they were asked for. */
export class StorageState {
  private readonly operations = new Map<string, Turns>();

  getStorageKey(key: StorageKey): string {
    return typeof key === 'function' ? key() : key;
  }

  /** The stored fields over those of `defaults`. What was never stored is stored as `defaults`. */
  getItem<T extends object>(key: StorageKey, defaults: T): Promise<T> {
    return this.inOrder(key, 'Failed to read', async (name) => {
      const text = await deviceStorage.getItem(name);
      if (!text) {
        // Nobody waits for it, and the storage itself puts it before whatever comes next.
        write(name, defaults).catch((error: unknown) => console.error('Failed to write', name, error));
        return { ...defaults };
      }
      return { ...defaults, ...parseRecord<T>(text) };
    });
  }

  setItem<T extends object>(key: StorageKey, record: T): Promise<T> {
    return this.inOrder(key, 'Failed to write', async (name) => {
      await write(name, record);
      return record;
    });
  }

  /** Writes some fields of a record that was stored before. One that can't be read any more gives way to them. */
  updateItem<T extends object>(key: StorageKey, partial: Partial<T>): Promise<T> {
    return this.inOrder(key, 'Failed to update', async (name) => {
      const text = await deviceStorage.getItem(name);
      if (!text) throw new Error('Failed to read previous value');
      const record = { ...parseReadable<T>(text), ...partial } as T;
      await write(name, record);
      return record;
    });
  }

  private inOrder<T>(key: StorageKey, failure: string, operation: (name: string) => Promise<T>): Promise<T> {
    const name = this.getStorageKey(key);
    const operations = this.operations.get(name) ?? new Turns();
    this.operations.set(name, operations);
    const result = operations.take(() => operation(name));
    result.catch((error: unknown) => console.error(failure, name, error));
    return result;
  }
}

const write = (name: string, record: object): Promise<void> =>
  deviceStorage.setItem(name, JSON.stringify(record));

/** A stored value that is no record has no fields to give. */
function parseRecord<T extends object>(text: string): Partial<T> {
  const value: unknown = JSON.parse(text);
  return typeof value === 'object' && value !== null && !Array.isArray(value) ? value : {};
}

function parseReadable<T extends object>(text: string): Partial<T> {
  try {
    return parseRecord<T>(text);
  } catch {
    return {};
  }
}

export const [storageState] = tolvaSingleton({
  debugName: 'storageState',
  create: () => new StorageState(),
});
