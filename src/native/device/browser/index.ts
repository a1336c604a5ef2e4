import { Capacitor, type PluginListenerHandle } from '@capacitor/core';
import { isOnPhone } from '../../../shared/util/platform';
import { inAppBrowser } from './in-app-browser';

/**
 * A browser that stands in for a phone. Capacitor reaches a phone through three fields, and this file fills them in. So
 * the app uses the same plugins as on a phone, and small panels show what the phone's system would show.
 */

type Methods = Record<string, (...values: unknown[]) => unknown>;

/** Our own plugins, with their methods. What isn't listed, each plugin's own version for the web does. */
const plugins: Record<string, { methods: string[]; load: () => Promise<object> }> = {
  App: { methods: ['getInfo', 'minimizeApp'], load: async () => (await import('./life')).app },
  AppLauncher: { methods: ['openUrl'], load: async () => (await import('./other-apps')).appLauncher },
  Badge: { methods: ['set'], load: async () => (await import('./push')).badge },
  BiometricAuthNative: {
    methods: ['checkBiometry', 'authenticate'],
    load: async () => (await import('./biometrics')).biometricAuth,
  },
  Camera: { methods: ['getPhoto'], load: async () => (await import('./files')).camera },
  Clock: { methods: ['getUpTime'], load: async () => (await import('./system')).clock },
  Device: { methods: ['getId', 'getInfo'], load: async () => (await import('./system')).device },
  FileViewer: { methods: ['openDocumentFromLocalPath'], load: async () => (await import('./files')).fileViewer },
  FinicitySdk: { methods: ['launch'], load: async () => (await import('./partners')).finicity },
  FirebaseAnalytics: {
    methods: ['setEnabled', 'logEvent', 'setCurrentScreen'],
    load: async () => (await import('./quiet')).quiet,
  },
  FirebaseCrashlytics: { methods: ['crash'], load: async () => (await import('./quiet')).quiet },
  InstallReferrer: { methods: ['getInstallReferrer'], load: async () => (await import('./quiet')).installReferrer },
  Keyboard: { methods: [], load: async () => (await import('./quiet')).quiet },
  LiveUpdate: {
    methods: [
      'getCurrentBundle',
      'getNextBundle',
      'getBlockedBundles',
      'getDownloadedBundles',
      'downloadBundle',
      'setNextBundle',
      'deleteBundle',
      'reload',
      'ready',
    ],
    load: async () => (await import('./updates')).liveUpdate,
  },
  NativeSettings: { methods: ['open'], load: async () => (await import('./other-apps')).nativeSettings },
  PersonaSdk: { methods: ['launch'], load: async () => (await import('./partners')).persona },
  PushNotifications: {
    methods: ['checkPermissions', 'requestPermissions', 'register', 'removeAllDeliveredNotifications'],
    load: async () => (await import('./push')).pushNotifications,
  },
  QuillfinPurchases: {
    methods: ['initStripe', 'loadProducts', 'loadSubscriptions', 'purchase'],
    load: async () => (await import('./partners')).purchases,
  },
  ScreenReader: { methods: ['isEnabled', 'speak'], load: async () => (await import('./quiet')).screenReader },
  Share: { methods: ['canShare', 'share'], load: async () => (await import('./other-apps')).share },
  StatusBar: {
    methods: ['setBackgroundColor', 'setOverlaysWebView'],
    load: async () => (await import('./quiet')).quiet,
  },
  SystemBars: { methods: ['setStyle'], load: async () => (await import('./quiet')).quiet },
  SystemSearch: { methods: ['index'], load: async () => (await import('./search')).systemSearch },
};

const ask = async (plugin: string, method: string, ...values: unknown[]): Promise<unknown> =>
  ((await plugins[plugin]?.load()) as Methods)[method]?.(...values);

const listening = new Map<string, PluginListenerHandle>();

if (!isOnPhone()) {
  Object.assign(Capacitor, {
    PluginHeaders: Object.entries(plugins).map(([name, { methods }]) => ({
      name,
      methods: [
        ...methods.map((method) => ({ name: method, rtype: 'promise' })),
        { name: 'addListener' },
        { name: 'removeListener' },
      ],
    })),
    nativePromise: ask,
    async nativeCallback(plugin: string, method: string, event: Record<string, string>, handle: unknown) {
      const { eventName = '', callbackId = '' } = event;
      if (method === 'removeListener') return listening.get(callbackId)?.remove();
      const id = crypto.randomUUID();
      listening.set(id, (await ask(plugin, 'addListener', eventName, handle)) as PluginListenerHandle);
      return id;
    },
  });
  // This isn't one of Capacitor's plugins, so the app looks for it here.
  window.cordova = { InAppBrowser: inAppBrowser };
}
