import { sharedWithFrame } from './one-state';

/**
 * Stores what the system opened the app with, an address or the content of a notification, until the app can open that
 * page.
 */
export function waitingPayload<T>(name: string): { save(payload: T): void; take(): T | null; clear(): void } {
  const place = sharedWithFrame<{ payload: T | null }>(`waiting ${name}`, { payload: null });
  const clear = (): void => void (place.payload = null);
  return {
    save: (payload) => void (place.payload = payload),
    take() {
      const { payload } = place;
      clear();
      return payload;
    },
    clear,
  };
}
