import { Device } from './device';

export type StoredValue = string | number | boolean | object | null;

/** Rejects if nothing is stored under the key. */
export async function get<T = StoredValue>(key: string): Promise<T> {
  const text = await Device.storage.get(key);
  if (text === null) throw new Error(`Nothing is kept under "${key}"`);
  try {
    return JSON.parse(text) as T;
  } catch {
    // Older versions of the app stored texts as they were, not as JSON.
    return text as T;
  }
}

export const set = (key: string, value: StoredValue): Promise<void> => Device.storage.set(key, JSON.stringify(value));
export const remove = (key: string): Promise<void> => Device.storage.remove(key);
export const clear = (): Promise<void> => Device.storage.clear();

/** Whether anything is stored under the key. */
export const iKey = async (key: string): Promise<boolean> => (await Device.storage.get(key)) !== null;
