import { existsSync, readFileSync } from 'node:fs';
import { setTimeout as wait } from 'node:timers/promises';
import type { BrowserContext, Page } from '@playwright/test';

/** Where Android shows the app, and where a phone finds the service. An iPhone has an address that no browser opens. */
const app = 'https://localhost';
const host = 'https://app.quillfin.example';

/** What the app passes to the plugins below. Each method gets only some of it. */
interface Options {
  url: string;
  method?: string;
  headers?: Record<string, string>;
  params?: Record<string, unknown>;
  data?: string | object;
  key: string;
  value: string;
  prefixedKey: string;
  eventName: string;
  bundleId: string;
}

interface Call {
  callbackId: string;
  pluginId: string;
  methodName: string;
  options: Options;
}

/**
 * An iPhone turns the answer to a POST into a dictionary, which has no order. Here the fields are sorted by their ends,
 * so that neither words nor days stay as they were.
 */
function mixed(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(mixed);
  if (!value || typeof value !== 'object') return value;
  const end = ([key]: [string, unknown]): string => [...key].reverse().join('');
  const fields = Object.entries(value).sort((a, b) => (end(a) < end(b) ? -1 : 1));
  return Object.fromEntries(fields.map(([key, field]) => [key, mixed(field)]));
}

const script = 'node_modules/@capacitor/android/capacitor/src/main/assets/native-bridge.js';

/**
 * Turns a browser into a phone: Capacitor's own script runs in the page, and this function takes the place of the code
 * behind it. It does what the plugins' sources do. The pages are those of the sample build, at the phone's address, and
 * requests to the service's host reach the sample service.
 */
export async function nativePhone(context: BrowserContext, service: string, system: 'android' | 'ios' = 'android') {
  const state = {
    /** How the service's host can be reached: "lost" is a connection that the phone still believes in. */
    connection: 'good' as 'good' | 'none' | 'lost',
    /** What the app has asked of the phone, such as "LiveUpdate.ready". */
    calls: [] as string[],
    /** What a frame has asked. It waits for the answer forever, so this should stay empty. */
    unanswered: [] as string[],
    /** The running bundle; null is the one that came with the app. The next one runs from the next start on. */
    bundle: null as string | null,
    next: null as string | null,
    /** A photo that was taken after the system had ended the app. The next run receives it. */
    lost_photo: null as { format: string; base64String: string } | null,
  };
  const cookies = new Map<string, { value: string; lasts: boolean; hidden: boolean }>();
  const stored = new Map<string, string>();
  const secrets = new Map<string, unknown>();

  async function request(url: string, method: string, headers: Record<string, string>, body?: string) {
    if (state.connection === 'none') throw new Error('Unable to resolve host');
    if (state.connection === 'lost') await new Promise(() => undefined);
    const { origin, pathname, search } = new URL(url);
    // The sample build looks for updates at its own address.
    if (![host, app].includes(origin)) throw new Error(`Unable to resolve host ${origin}`);
    const cookie = [...cookies].map(([name, { value }]) => `${name}=${value}`).join('; ');
    const answer = await fetch(service + pathname + search, { method, headers: { ...headers, cookie }, body });
    for (const line of answer.headers.getSetCookie()) await keepCookie(line);
    return answer;
  }

  async function keepCookie(line: string): Promise<void> {
    const [, name = '', value = ''] = /^([^=]+)=([^;]*)/.exec(line) ?? [];
    const age = /max-age=(-?\d+)/i.exec(line)?.[1];
    const hidden = /httponly/i.test(line);
    if (age && Number(age) <= 0) cookies.delete(name);
    else cookies.set(name, { value, lasts: Boolean(age) || /expires=/i.test(line), hidden });
    // Android also stores it for the app's own address. An iPhone keeps it away from the pages.
    if (system === 'android')
      await context.addCookies([
        { name, value, url: app, httpOnly: hidden, expires: age && Number(age) <= 0 ? 1 : -1 },
      ]);
  }

  let page: Page | undefined;
  /** Only what is listed here exists on this phone. Everything else is refused, as when a plugin is missing. */
  const plugins: Record<string, Record<string, (options: Options) => unknown>> = {
    App: {
      getInfo: () => ({ name: 'Quillfin', id: 'com.quillfin.app', build: '1', version: '5.2.0' }),
    },
    BiometricAuthNative: { checkBiometry: () => ({ isAvailable: false, biometryType: 0, reason: '', code: '' }) },
    // The system ends the app while the camera is open.
    Camera: { getPhoto: () => new Promise(() => undefined) },
    CapacitorCookies: {
      // Android decodes the values; an iPhone returns them as the service sent them.
      getCookies: () =>
        Object.fromEntries(
          [...cookies]
            .filter(([, { hidden }]) => !hidden)
            .map(([name, { value }]) => [name, system === 'ios' ? value : decodeURIComponent(value)]),
        ),
    },
    CapacitorHttp: {
      async request({ url, method = 'GET', headers = {}, params, data }) {
        const address = new URL(url);
        for (const [name, value] of Object.entries(params ?? {})) address.searchParams.set(name, String(value));
        const body = data === undefined || typeof data === 'string' ? data : JSON.stringify(data);
        const answer = await request(address.href, method, headers, body);
        const text = await answer.text();
        const isJson = answer.headers.get('content-type')?.startsWith('application/json');
        const parsed: unknown = isJson ? JSON.parse(text) : text;
        return {
          url,
          status: answer.status,
          headers: Object.fromEntries(answer.headers),
          data: system === 'ios' ? mixed(parsed) : parsed,
        };
      },
    },
    Clock: { getUpTime: () => ({ value: performance.now() }) },
    Device: {
      getId: () => ({ identifier: 'sample-phone' }),
      getInfo: () => ({ platform: system, model: 'Sample', osVersion: system === 'ios' ? '18.5' : '16' }),
    },
    Keyboard: {},
    LiveUpdate: {
      ready: () => ({ currentBundleId: null, previousBundleId: null, rollback: false }),
      getCurrentBundle: () => ({ bundleId: state.bundle }),
      getNextBundle: () => ({ bundleId: state.next }),
      getBlockedBundles: () => ({ bundleIds: [] }),
      getDownloadedBundles: () => ({ bundleIds: [] }),
      downloadBundle: () => undefined,
      setNextBundle: ({ bundleId }) => void (state.next = bundleId),
      reload: () => void page?.reload(),
    },
    Preferences: {
      get: ({ key }) => ({ value: stored.get(key) ?? null }),
      set: ({ key, value }) => void stored.set(key, value),
      remove: ({ key }) => void stored.delete(key),
    },
    PushNotifications: {
      checkPermissions: () => ({ receive: 'prompt' }),
      removeAllDeliveredNotifications: () => undefined,
    },
    Badge: { set: () => undefined },
    ScreenReader: { isEnabled: () => ({ value: false }) },
    SecureStorage: {
      internalGetItem: ({ prefixedKey }) => ({ data: secrets.get(prefixedKey) ?? null }),
      internalSetItem: ({ prefixedKey, data }) => void secrets.set(prefixedKey, data),
      internalRemoveItem: ({ prefixedKey }) => ({ success: secrets.delete(prefixedKey) }),
    },
    SplashScreen: { hide: () => undefined },
    StatusBar: { setBackgroundColor: () => undefined, setOverlaysWebView: () => undefined },
    SystemBars: { setStyle: () => undefined },
    ...(system === 'ios'
      ? { SystemSearch: { index: () => undefined } }
      : { InstallReferrer: { getInstallReferrer: () => ({ referrer: '' }) } }),
  };

  await context.exposeBinding('askPhone', async ({ frame }, text: string) => {
    const { callbackId, pluginId, methodName, options } = JSON.parse(text) as Call;
    const name = `${pluginId}.${methodName}`;
    // Both systems answer the top window only.
    if (frame.parentFrame()) return void state.unanswered.push(name);
    const reply = { callbackId, pluginId, methodName, save: false };
    if (options.eventName === 'appRestoredResult' && state.lost_photo) {
      const data = { pluginId: 'Camera', methodName: 'getPhoto', success: true, data: state.lost_photo };
      await frame.evaluate(`Capacitor.fromNative(${JSON.stringify({ ...reply, save: true, success: true, data })})`);
    }
    if (!pluginId || /Listener/.test(methodName)) return;
    state.calls.push(name);
    const result = await Promise.resolve(options)
      .then(plugins[pluginId]?.[methodName])
      .then(
        (data) => ({ ...reply, success: true, data }),
        ({ message }: Error) => ({ ...reply, success: false, error: { message } }),
      );
    // The page may have been closed in the meantime.
    await frame.evaluate(`Capacitor.fromNative(${JSON.stringify(result)})`).catch(() => undefined);
  });

  const headers = Object.entries(plugins).map(([name, methods]) => ({
    name,
    methods: [
      ...Object.keys(methods).map((method) => ({ name: method, rtype: 'promise' })),
      { name: 'addListener' },
      { name: 'removeListener' },
    ],
  }));
  const systems = {
    android: `
      window.androidBridge = { postMessage: (text) => void askPhone(text) };
      window.CapacitorHttpAndroidInterface = { isEnabled: () => true };
      window.CapacitorCookiesAndroidInterface = {
        isEnabled: () => true,
        setCookie: (_, text) => Object.getOwnPropertyDescriptor(Document.prototype, 'cookie').set.call(document, text),
      };
      // Somebody solves the captcha in this page. A script that comes before the page is there is never answered.
      window.cordova = { InAppBrowser: { open() {
        let token, is_there = false;
        setTimeout(() => (is_there = true), 100);
        fetch('${host}/captcha-token').then((answer) => answer.json()).then((answer) => ({ token } = answer));
        return {
          addEventListener() {},
          removeEventListener() {},
          executeScript: (_, done) => void (is_there && done([token])),
          close() {},
        };
      } } };`,
    ios: `
      window.webkit = { messageHandlers: { bridge: { postMessage: (call) => void askPhone(JSON.stringify(call)) } } };
      window.CapacitorNativeConfig = { cookiesEnabled: true, httpEnabled: true };
      const own = new Map();
      window.prompt = (text) => {
        const { type, action } = JSON.parse(text);
        if (type === 'CapacitorCookies.set') own.set(action.split('=')[0], action.split(';')[0]);
        return [...own.values()].join('; ');
      };`,
  };
  // The same script serves both systems. An iPhone runs it in the top window only.
  await context.addInitScript(`
    if (location.origin === '${app}' && (${system === 'android'} || window === top)) {
      window.WEBVIEW_SERVER_URL = '${app}';
      ${systems[system]}
      ${readFileSync(script, 'utf8')}
      window.Capacitor.PluginHeaders = ${JSON.stringify(headers)};
      // The sample build expects the service at its own address. On a phone, it is elsewhere.
      Object.defineProperty(window, 'QF_HOST', { get: () => '${host}', set: () => undefined });
    }`);

  await context.route(`${app}/**`, async (route) => {
    const asked = route.request();
    const { pathname, search, searchParams } = new URL(asked.url());
    // This is how Capacitor's script passes on what only reads.
    const outside = pathname === '/_capacitor_http_interceptor_' && searchParams.get('u');
    try {
      const { accept = '*/*', ...sent } = asked.headers();
      const own = Object.entries(sent).filter(([name]) => !/^(origin|referer|cookie|sec-.*)$/.test(name));
      // The phone itself only has the built files. Every other address opens the app.
      const is_file = existsSync(`dist${pathname}`) || pathname.startsWith('/__sample/');
      const answer = outside
        ? await request(outside, asked.method(), Object.fromEntries(own))
        : await fetch(service + (is_file ? pathname + search : '/'), { headers: { accept } });
      const kept = [...answer.headers].filter(
        ([name]) => !/^(set-cookie|content-(encoding|length|security-policy))$/.test(name),
      );
      const body = Buffer.from(await answer.arrayBuffer());
      await route.fulfill({ status: answer.status, headers: Object.fromEntries(kept), body });
    } catch {
      await route.abort().catch(() => undefined);
    }
  });

  // Pictures and documents come from the service without a detour, and without the session.
  await context.route(`${host}/**`, async (route) => {
    const { pathname, search } = new URL(route.request().url());
    await route.fulfill({ response: await context.request.get(service + pathname + search) });
  });

  return {
    state,
    /** Opens the app. If it was running, the system has ended it before, and all cookies without a lifetime are gone. */
    async start(): Promise<Page> {
      await page?.close();
      for (const [name, { lasts }] of cookies) if (!lasts) cookies.delete(name);
      await context.clearCookies();
      if (system === 'android')
        for (const [name, { value, hidden }] of cookies)
          await context.addCookies([{ name, value, url: app, httpOnly: hidden }]);
      state.calls.length = 0;
      state.bundle = state.next;
      page = await context.newPage();
      await page.goto(app);
      return page;
    },
    /** Waits until the app has asked something of the phone. */
    async asked(call: string, within: number): Promise<boolean> {
      for (const end = Date.now() + within; Date.now() < end; await wait(100))
        if (state.calls.includes(call)) return true;
      return false;
    },
  };
}
