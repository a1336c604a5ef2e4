import { Capacitor, type PluginListenerHandle } from '@capacitor/core';
import { isOnPhone } from '../../../shared/util/platform';
import { inAppBrowser } from './in-app-browser';

/**
 * A browser that stands in for a phone. Capacitor reaches a phone through three fields, and this file fills them in. So
 * the app uses the same plugins as on a phone, and small panels show what the phone's system would show.
 */

type Methods = Record<string, (...values: unknown[]) => unknown>;

/**
 * The plugins that a phone has, with the methods of ours. Each file exports its plugins by name. What isn't listed, each
 * plugin's own version for the web does.
 */
const files: [load: () => Promise<object>, plugins: Record<string, string[]>][] = [
  [() => import('./life'), { App: ['getInfo', 'minimizeApp'] }],
  [() => import('./system'), { Clock: ['getUpTime'], Device: ['getId', 'getInfo'] }],
  [() => import('./biometrics'), { BiometricAuthNative: ['checkBiometry', 'authenticate'] }],
  [() => import('./files'), { Camera: ['getPhoto'], FileViewer: ['openDocumentFromLocalPath'] }],
  [() => import('./other-apps'), { AppLauncher: ['openUrl'], NativeSettings: ['open'], Share: ['canShare', 'share'] }],
  [
    () => import('./push'),
    {
      Badge: ['set'],
      PushNotifications: ['checkPermissions', 'requestPermissions', 'register', 'removeAllDeliveredNotifications'],
    },
  ],
  [
    () => import('./partners'),
    {
      FinicitySdk: ['launch'],
      PersonaSdk: ['launch'],
      QuillfinPurchases: ['initStripe', 'loadProducts', 'loadSubscriptions', 'purchase'],
    },
  ],
  [
    () => import('./updates'),
    {
      LiveUpdate: [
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
    },
  ],
  [() => import('./search'), { SystemSearch: ['index'] }],
  [
    () => import('./quiet'),
    {
      FirebaseAnalytics: ['setEnabled', 'logEvent', 'setCurrentScreen'],
      FirebaseCrashlytics: ['crash'],
      InstallReferrer: ['getInstallReferrer'],
      Keyboard: [],
      ScreenReader: ['isEnabled', 'speak'],
      StatusBar: ['setBackgroundColor', 'setOverlaysWebView'],
    },
  ],
];

async function ask(plugin: string, method: string, ...values: unknown[]): Promise<unknown> {
  const load = files.find(([, plugins]) => plugin in plugins)?.[0];
  return ((await load?.()) as Record<string, Methods>)[plugin]?.[method]?.(...values);
}

const listening = new Map<string, PluginListenerHandle>();

if (!isOnPhone()) {
  Object.assign(Capacitor, {
    PluginHeaders: files.flatMap(([, plugins]) =>
      Object.entries(plugins).map(([name, methods]) => ({
        name,
        methods: [
          ...methods.map((method) => ({ name: method, rtype: 'promise' })),
          { name: 'addListener' },
          { name: 'removeListener' },
        ],
      })),
    ),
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
