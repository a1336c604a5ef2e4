/*
 * Hands addresses and content to other apps, and opens pages of other sites in a Cordova web view.
 * `view` wraps the callbacks of that web view in promises, and the object it returns is how the
 * caller listens to the page, runs scripts in it and closes it. Sharing, the clipboard and the
 * settings each pass a call on to one plugin.
 */
import { AppLauncher } from '@capacitor/app-launcher';
import { Clipboard } from '@capacitor/clipboard';
import { Share } from '@capacitor/share';
import { AndroidSettings, IOSSettings, NativeSettings } from 'capacitor-native-settings';
import type { BrowserView, Device } from '../device';

declare global {
  interface Window {
    cordova?: { InAppBrowser: { open(address: string, target: string, options: string): InAppBrowser } };
  }
}
export interface InAppBrowser {
  addEventListener(event: string, handle: (event: unknown) => void): void;
  removeEventListener(event: string, handle: (event: unknown) => void): void;
  executeScript(script: { code: string }, done: (results: unknown[]) => void): void;
  close(): void;
}

function view(address: string, options: Record<string, unknown> = {}): Promise<BrowserView> {
  const plugin = window.cordova?.InAppBrowser;
  if (!plugin) return Promise.reject(new Error('This phone has no web view for other pages'));
  // `{ location: false, zoom: 'no' }` becomes `location=no,zoom=no`, the form in which the web
  // view takes its options.
  const features = Object.entries(options).map(([name, value]) =>
    typeof value === 'boolean' ? `${name}=${value ? 'yes' : 'no'}` : `${name}=${value}`,
  );
  const open = plugin.open(address, '_blank', features.join(','));
  return Promise.resolve({
    on(event, handle) {
      open.addEventListener(event, handle);
      // Removing a listener takes the same function that was added, so the returned function holds
      // on to `handle`.
      return Promise.resolve(() => open.removeEventListener(event, handle));
    },
    run: (code) => new Promise((resolve) => open.executeScript({ code }, resolve)),
    close: () => Promise.resolve(open.close()),
  });
}

export const browser: Device['browser'] = {
  async open(url) {
    // A rejection counts as an address that didn't open, so both cases end in the same message.
    const { completed } = await AppLauncher.openUrl({ url }).catch(() => ({ completed: false }));
    // A tablet may have no app for calls, and a phone none for mail. Members can still use the address elsewhere.
    const name = url.replace(/^\w+:(\/\/)?|\?.*/g, '') || 'this';
    // The name is the address without its scheme and query: `tel:123` gives "123", while
    // `mailto:?subject=Hi` leaves nothing and gives "this".
    if (!completed) throw new Error(`No app on this phone opens ${name}.`);
  },
  view,
};

export const share: Device['share'] = {
  possible: async () => (await Share.canShare()).value,
  open: async (content) => void (await Share.share(content)),
};

export const clipboard: Device['clipboard'] = {
  write: (string) => Clipboard.write({ string }),
};

export const settings: Device['settings'] = {
  async open(action) {
    const biometric = action === 'biometric';
    // Both options are given each time, and the plugin takes the one for its platform.
    await NativeSettings.open({
      optionAndroid: biometric ? AndroidSettings.Security : AndroidSettings.ApplicationDetails,
      optionIOS: biometric ? IOSSettings.TouchIdPasscode : IOSSettings.App,
    });
  },
};
