import type { FirebaseAnalyticsPlugin } from '@capacitor-firebase/analytics';
import type { FirebaseCrashlyticsPlugin } from '@capacitor-firebase/crashlytics';
import { registerPlugin } from '@capacitor/core';
import type { Device } from '../device';

// These plugins are registered by name, because importing their packages would also load their clients for the web.
const Analytics = registerPlugin<FirebaseAnalyticsPlugin>('FirebaseAnalytics');
const Crashes = registerPlugin<FirebaseCrashlyticsPlugin>('FirebaseCrashlytics');
const InstallReferrer = registerPlugin<{ getInstallReferrer(): Promise<{ referrer: string }> }>('InstallReferrer');

export const analytics: Device['analytics'] = {
  start: () => Analytics.setEnabled({ enabled: true }),
  log: (name, params) => Analytics.logEvent({ name, params }),
  screen: (screenName) => Analytics.setCurrentScreen({ screenName }),
  crash: () => Crashes.crash({ message: 'Asked for' }),
};

export const referrer: Device['referrer'] = {
  get: async () => (await InstallReferrer.getInstallReferrer()).referrer,
};

// The company's own plugins do just what the app expects of them.
export type PurchasesPlugin = Device['purchases'];
export type FinicityPlugin = Device['finicity'];
export type PersonaPlugin = Device['persona'];

// The plugin is wrapped: the proxy from `registerPlugin` answers to every name, even "then". A promise would take it
// for another promise, and never resolve.
const Purchases = registerPlugin<PurchasesPlugin>('QuillfinPurchases');
export const purchases: Device['purchases'] = {
  initStripe: (options) => Purchases.initStripe(options),
  loadProducts: (options) => Purchases.loadProducts(options),
  loadSubscriptions: () => Purchases.loadSubscriptions(),
  purchase: (options) => Purchases.purchase(options),
};

const Finicity = registerPlugin<FinicityPlugin>('FinicitySdk');
export const finicity: Device['finicity'] = { launch: (options) => Finicity.launch(options) };

const Persona = registerPlugin<PersonaPlugin>('PersonaSdk');
export const persona: Device['persona'] = { launch: (options) => Persona.launch(options) };
