type Shell = 'android' | 'ios' | 'web';

declare global {
  interface Window {
    /** The bridge to a real phone. It exists before any of our scripts run. */
    Capacitor?: { isNativePlatform?(): boolean; getPlatform?(): string };
  }
}

/** An iPhone has it only in the top window, not in the frame of the older application. */
const bridge = (): Window['Capacitor'] => (isServerRender() ? undefined : top?.Capacitor);

export const isOnPhone = (): boolean => bridge()?.isNativePlatform?.() === true;

/** For development, `?shell=` makes a browser behave like a phone, for as long as the tab is open. */
function chooseShell(): Shell {
  if (isServerRender()) return 'web';
  if (isOnPhone()) return bridge()?.getPlatform?.() === 'ios' ? 'ios' : 'android';
  const requested = new URLSearchParams(location.search).get('shell');
  try {
    if (requested) sessionStorage.setItem('shell', requested);
    const stored = sessionStorage.getItem('shell');
    return stored === 'ios' || stored === 'web' ? stored : 'android';
  } catch {
    return requested === 'ios' || requested === 'web' ? requested : 'android';
  }
}

export const isServerRender = (): boolean => typeof window === 'undefined';

const shell = chooseShell();

export const isWeb = (): boolean => shell === 'web';
export const isNativeApp = (): boolean => shell !== 'web';
export const isNativeAndroid = (): boolean => shell === 'android';
export const isNativeIOS = (): boolean => shell === 'ios';

/** The app is only rendered in browsers. Code that could also run elsewhere asks this first. */
export const isNode = isServerRender;

export const isTouchDevice = (): boolean =>
  !isServerRender() && (navigator.maxTouchPoints > 0 || 'ontouchstart' in window);

/** Whether this is a phone or tablet, whatever the width of its window. */
export const isMobile = (): boolean =>
  !isServerRender() && /Android|webOS|iPhone|iPad|iPod|BlackBerry|IEMobile|Opera Mini|Mobi/i.test(navigator.userAgent);

export const isIPhone = (): boolean => !isServerRender() && /iPhone|iPod/.test(navigator.userAgent);

/**
 * Whether the window is too narrow for dialogs, so that overlays fill the screen. Reading `innerWidth` instead would lay
 * out the page each time.
 */
export const isMobile767 = (): boolean => !isServerRender() && matchMedia('(width < 768px)').matches;

let installed: boolean | undefined;

/** Whether the web page runs as an installed app. */
export function isPWA(): boolean {
  if (isServerRender()) return false;
  return (installed ??=
    matchMedia('(display-mode: standalone)').matches ||
    ('standalone' in navigator && navigator.standalone === true) ||
    'Windows' in window);
}
