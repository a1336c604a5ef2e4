import type {} from './back'; // it declares the object

/**
 * The older application's frame runs its own copy of these modules, but the phone is one: what they remember sits on one
 * object of the top window. Gives what is there under this name, else puts `fresh` there.
 */
export function remembered<T extends object>(name: string, fresh: T): T {
  const top_window = window.top ?? window;
  const all = (top_window.nativeState ??= { open: [] }) as unknown as Record<string, object>;
  return (all[name] ??= fresh) as T;
}
