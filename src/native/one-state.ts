import type {} from './back'; // This import declares `window.nativeState`.

/**
 * The older application's frame runs its own copy of these modules, but there is only one phone. So they share their
 * state through an object on the top window. Returns what is stored there under this name, or else stores `fresh`.
 */
export function sharedWithFrame<T extends object>(name: string, fresh: T): T {
  const top_window = window.top ?? window;
  const all = (top_window.nativeState ??= { open: [] }) as unknown as Record<string, object>;
  return (all[name] ??= fresh) as T;
}
