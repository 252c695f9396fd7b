type GlobalEvent = 'triggerRestart';

const listeners = new Map<GlobalEvent, Set<() => void>>();

/** Events of the whole app, for those who can't reach one another. */
export const globalEventEmitter = {
  on(name: GlobalEvent, listener: () => void): void {
    listeners.set(name, (listeners.get(name) ?? new Set()).add(listener));
  },
  off(name: GlobalEvent, listener: () => void): void {
    listeners.get(name)?.delete(listener);
  },
  emit(name: GlobalEvent): void {
    for (const listener of [...(listeners.get(name) ?? [])]) listener();
  },
};
