import { remembered } from './one-state';

/** What the system opened the app with waits here until the app can go there: an address, or what a notification carried. */
export function waitingPayload<T>(name: string): { save(payload: T): void; take(): T | null; clear(): void } {
  const place = remembered<{ payload: T | null }>(`waiting ${name}`, { payload: null });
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
