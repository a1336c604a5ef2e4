import type { nativeModules } from '../../../native/modules';
import { importModule } from '../../../shared/core/page-modules';

/** The modules of the phone app that the older application uses through its parent window. */
type Offered = Pick<
  typeof nativeModules,
  | 'native:/app-accessibility'
  | 'native:/app-analytics'
  | 'native:/app-auth'
  | 'native:/app-http'
  | 'native:/app-notifications'
  | 'native:/app-settings'
  | 'native:/app-storage'
  | 'native:/app-utilities'
  | 'native:/modules/keyboard'
>;

declare global {
  interface Window {
    System?: { import<Path extends keyof Offered>(path: Path): ReturnType<Offered[Path]> };
  }
}

export const offerModules = (): void => void (window.System = { import: importModule as never });
