import { Device } from './device';
import { legacyWindow, platform } from './platform';
import { settings } from '../shared/core/settings';
import { isNativeApp } from '../shared/util/platform';

export type CreditBuilderMode = 'switchable' | 'forced' | null;

const forced = ['forced', true, 'true', 1, '1'];
let mode: Promise<CreditBuilderMode> | undefined;

async function readMode(): Promise<CreditBuilderMode> {
  try {
    const { get } = await import('./app-storage');
    const saved = await get('credit_builder_mode');
    return saved === 'switchable' ? 'switchable' : forced.includes(saved as string) ? 'forced' : null;
  } catch {
    return null;
  }
}

/** What pages need from the phone, with a substitute in a browser. */
export const nativeApp = {
  platform,

  /**
   * Whether the app is used only for building credit; "switchable" if the member may change that. This is read once.
   */
  GetCreditBuilderMode: (): Promise<CreditBuilderMode> =>
    isNativeApp() ? (mode ??= readMode()) : Promise.resolve(null),

  IsCreditBuilderMode: async (): Promise<boolean> => (await nativeApp.GetCreditBuilderMode()) !== null,

  /**
   * Switches push on. If necessary, the system asks the member, or its settings open. Resolves to false if the member
   * declines.
   */
  async EnablePushNotifications(): Promise<boolean> {
    if (!isNativeApp()) throw new Error('not implemented in web');
    const push = await import('./app-notifications');
    const status = await push.HasNotificationPermissions();
    if (status === 'active') return true;
    if (status === 'system') return push.NotificationsToggle(true);
    if (status === 'unregistered') return push.NotificationsEnroll();
    return new Promise((resolve, reject) => {
      const settingsClose = (): void =>
        void push
          .HasNotificationPermissions()
          .then((now) => now !== 'disabled' && nativeApp.EnablePushNotifications())
          .then(resolve, reject);
      push.OpenNotificationSettings({ settingsClose, cancel: () => resolve(false) }).catch(reject);
    });
  },

  /** Saves the credentials of a sign-in behind the phone's biometrics or a PIN. Resolves when the member has chosen. */
  async StoreCredentials(user: string, password: string): Promise<null> {
    if (!isNativeApp()) throw new Error('not implemented in web');
    return (await import('./lock/store-credentials')).StoreCredentials(user, password);
  },

  /** The app's page in the store, where members can rate it too. */
  OpenAppStore(newTab?: boolean): void {
    const { android, ios } = settings.stores;
    if (isNativeApp() && legacyWindow().nativeRuntime) {
      const link = platform() === 'android' ? android.app : ios.review;
      Device.browser.open(link).catch(() => undefined);
      return;
    }
    const is_android = /android/i.test(`${navigator.userAgent} ${navigator.vendor}`);
    window.open(is_android ? android.page : ios.page, newTab ? '_blank' : '_top', 'noopener');
  },

  /** Follows the rules for all addresses: our own pages open in the app, all others outside. */
  MobileBrowserOpen: (url: string, target?: string): void => void window.open(url, target),

  /** "pending" means that somebody else has to approve the purchase. Rejects if nothing was bought. */
  async PurchaseProduct(productId: string): Promise<'completed' | 'pending'> {
    const [{ purchase }, { getSignOn }] = await Promise.all([
      import('./app-purchases'),
      import('../shared/session/user-session'),
    ]);
    return new Promise((resolve, reject) => {
      const settle = (status: string): void =>
        status === 'completed' || status === 'pending' ? resolve(status) : reject(new Error(`Purchase ${status}`));
      void purchase(productId, getSignOn()?.accountId ?? '', settle, reject);
    });
  },
};
