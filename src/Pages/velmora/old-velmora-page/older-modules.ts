/** The modules of the phone's shell that the older application loads from the window around it. */
const modules = {
  'native:/app-notifications': () => import('../../../native/app-notifications'),
  'native:/app-storage': () => import('../../../native/app-storage'),
  'native:/app-analytics': () => import('../../../native/app-analytics'),
  'native:/app-http': () => import('../../../native/app-http'),
  'native:/app-utilities': () => import('../../../native/app-utilities'),
  'native:/app-accessibility': () => import('../../../native/app-accessibility'),
  'native:/app-settings': () => import('../../../native/app-settings'),
  'native:/modules/keyboard': () => import('../../../native/modules/keyboard'),
};
type Modules = typeof modules;

declare global {
  interface Window {
    System?: { import<Path extends keyof Modules>(path: Path): ReturnType<Modules[Path]> };
  }
}

export const offerModules = (): void =>
  void (window.System = { import: (path) => modules[path]() as ReturnType<Modules[typeof path]> });
