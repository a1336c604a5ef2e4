/*
 * Covers what goes out of the app: HTTP requests, pages of other sites, sharing, the clipboard and
 * the system's settings. `upload` builds a JSON request and goes through `send`, whereas
 * `download` leaves the transfer to the file system plugin. `send` and `cancel` meet in the map
 * `waiting`, the only state here. `view` turns the callbacks of the Cordova web view into
 * promises, and the remaining groups pass their calls on to a plugin.
 */
import { AppLauncher } from '@capacitor/app-launcher';
import { Clipboard } from '@capacitor/clipboard';
import { CapacitorCookies, CapacitorHttp } from '@capacitor/core';
import { Filesystem } from '@capacitor/filesystem';
import { Share } from '@capacitor/share';
import { AndroidSettings, IOSSettings, NativeSettings } from 'capacitor-native-settings';
import { decodeCookie } from '../../../shared/core/cookies';
import { isNativeIOS } from '../../../shared/util/platform';
import type { BrowserView, Device, HttpRequest, HttpResponse } from '../device';

/** The plugin can't cancel a request, but its caller can stop waiting. */
const waiting = new Map<string, (cancelled: object) => void>();

async function send({ url, method = 'GET', data, headers, id }: HttpRequest): Promise<HttpResponse> {
  // The data of a GET request becomes the query, and that of other methods the body. `{ page: '2'
  // }` is sent as `?page=2` with GET, but as content with POST.
  const in_query = method === 'GET' && data ? (data as Record<string, string>) : undefined;
  const request = CapacitorHttp.request({
    url,
    method,
    headers,
    responseType: 'text',
    params: in_query,
    data: in_query ? undefined : data,
  });
  // The entry is made at once, so `cancel` works as soon as `send` has been called. Without an id
  // nothing can reject this promise, and it never decides the race.
  const cancelled = new Promise<never>((_, reject) => id && waiting.set(id, reject));
  try {
    // A cancel only ends the waiting here: the phone may still finish the request, and its answer
    // is then dropped.
    const answer = await Promise.race([request, cancelled]);
    // Callers expect text, but a body can arrive already parsed, so anything other than a string
    // is written as JSON again.
    return { ...answer, data: typeof answer.data === 'string' ? answer.data : JSON.stringify(answer.data) };
  } finally {
    // This runs after an answer, a failure and a cancel alike, so the map doesn't grow and a later
    // cancel finds nothing.
    if (id) waiting.delete(id);
  }
}

export const http: Device['http'] = {
  send,
  async upload({ path, name = 'file', data, ...request }) {
    const { data: content } = await Filesystem.readFile({ path });
    // `request` still contains the id, so an upload can be cancelled like any other request. The
    // file is added last and replaces a field of the same name in `data`.
    return send({
      ...request,
      method: 'POST',
      headers: { ...request.headers, 'Content-Type': 'application/json' },
      data: { ...(data as object), [name]: content },
    });
  },
  async download({ url, headers, path }) {
    const file = await Filesystem.downloadFile({ url, headers, path });
    // If the plugin reports no path, the requested one is returned.
    return file.path ?? path;
  },
  async cookies(url) {
    const cookies = await CapacitorCookies.getCookies({ url });
    // Android has decoded them already.
    if (!isNativeIOS()) return cookies;
    // Only values are decoded; the names stay as the plugin gave them.
    return Object.fromEntries(Object.entries(cookies).map(([name, value]) => [name, decodeCookie(value)]));
  },
  cancel(id) {
    // The caller receives this object as the rejection, so it can tell a cancel by its
    // `errorcode`. An unknown id is ignored.
    waiting.get(id)?.({ errorcode: -999, errorinfo: 'Cancelled' });
    return Promise.resolve();
  },
};

declare global {
  interface Window {
    cordova?: { InAppBrowser: { open(address: string, target: string, options: string): InAppBrowser } };
  }
}
interface InAppBrowser {
  addEventListener(event: string, handle: (event: unknown) => void): void;
  removeEventListener(event: string, handle: (event: unknown) => void): void;
  executeScript(script: { code: string }, done: (results: unknown[]) => void): void;
  close(): void;
}

function view(address: string, options: Record<string, unknown> = {}): Promise<BrowserView> {
  const plugin = window.cordova?.InAppBrowser;
  // The plugin is looked up at each call, and a missing one gives a rejected promise rather than
  // an exception, as callers of `view` expect a promise.
  if (!plugin) return Promise.reject(new Error('This phone has no web view for other pages'));
  // The web view takes its options as one text with yes and no for booleans: `{ hidden: true,
  // zoom: 'no' }` becomes `hidden=yes,zoom=no`.
  const features = Object.entries(options).map(([name, value]) =>
    typeof value === 'boolean' ? `${name}=${value ? 'yes' : 'no'}` : `${name}=${value}`,
  );
  const open = plugin.open(address, '_blank', features.join(','));
  return Promise.resolve({
    on(event, handle) {
      open.addEventListener(event, handle);
      // The web view finds a listener by its function, so `handle` has to be the very one that was
      // added above.
      return Promise.resolve(() => open.removeEventListener(event, handle));
    },
    run: (code) => new Promise((resolve) => open.executeScript({ code }, ([result]) => resolve(result))),
    close: () => Promise.resolve(open.close()),
  });
}

export const browser: Device['browser'] = {
  async open(url) {
    // A rejection of the plugin goes to the caller unchanged; the message below covers only an
    // answer that nothing was opened.
    const { completed } = await AppLauncher.openUrl({ url });
    if (!completed) throw new Error('Nothing on this phone opens such an address');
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
    // Any action other than "biometric" opens the app's own page in the settings.
    const biometric = action === 'biometric';
    await NativeSettings.open({
      optionAndroid: biometric ? AndroidSettings.Security : AndroidSettings.ApplicationDetails,
      optionIOS: biometric ? IOSSettings.TouchIdPasscode : IOSSettings.App,
    });
  },
};
