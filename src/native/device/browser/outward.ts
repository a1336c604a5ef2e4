/*
 * Covers what the app sends out of itself: requests, pages in a browser, shared content, copied
 * text and the way to the settings. Uploads and downloads both go through `send`, so they share
 * its form of errors and its way to cancel. The panels report back in different ways: sharing
 * waits for an answer, a viewed page sends an event, and the settings write to the phone's state.
 */
import type { Device, HttpRequest, HttpResponse } from '../device';
import { paused } from './life';
import { Listeners } from './listeners';
import { stored } from './files';
import { ask, element } from './panel';
import { phone, setPhone } from './state';

/**
 * Holds the requests under way that were given an id, so that `cancel` can find them. Two requests
 * that run at the same time need different ids, because the second would take the first one's
 * place.
 */
const pending = new Map<string, AbortController>();

/**
 * Resolves for every status the server answers with, so a caller has to look at `status` to notice
 * a 404. It rejects only if the request fails or is cancelled.
 */
async function send({ url, method = 'GET', data, headers, id }: HttpRequest): Promise<HttpResponse> {
  // A relative URL is resolved against the current page, and a full one is kept.
  const address = new URL(url, location.href);
  const in_query = method === 'GET';
  // A GET carries its data in the address: `{ page: 2 }` adds `page=2`, and replaces a `page` that
  // the URL already has.
  if (in_query)
    for (const [name, value] of Object.entries((data ?? {}) as object)) address.searchParams.set(name, String(value));
  const abort = new AbortController();
  if (id) pending.set(id, abort);
  try {
    // `fetch` refuses a GET with a body. A form is passed on untouched, so that the browser can
    // set the content type with its boundary. Text goes out as it is, and other data as JSON.
    const body = in_query
      ? undefined
      : data instanceof FormData || typeof data === 'string'
        ? data
        : JSON.stringify(data);
    const answer = await fetch(address, { method, headers, body, signal: abort.signal });
    // The text is awaited inside the `try`, so a cancel during the reading of the answer is
    // reported in the same form too.
    return { status: answer.status, data: await answer.text(), headers: Object.fromEntries(answer.headers) };
  } catch (error) {
    // This is the form in which the phone's own client reports failures.
    throw { errorcode: abort.signal.aborted ? -999 : -1009, errorinfo: String(error) };
  } finally {
    // Runs after success and failure alike, so a late `cancel` finds nothing to abort.
    if (id) pending.delete(id);
  }
}

export const http: Device['http'] = {
  send,
  upload({ path, name = 'file', data, ...request }) {
    const form = new FormData();
    for (const [field, value] of Object.entries((data ?? {}) as object)) form.set(field, String(value));
    // The file is set after the fields, so it replaces a field of the same name.
    form.set(name, stored(path));
    return send({ ...request, method: 'POST', data: form });
  },
  async download({ path, ...request }) {
    const { data } = await send(request);
    stored(path, new Blob([data]));
    return path;
  },
  // Turns `a=1; b=2` into `a=1&b=2`, which is then read like a query and gives `{ a: '1', b: '2'
  // }`. Cookies marked HttpOnly don't appear, since scripts can't see them.
  cookies: () => Promise.resolve(Object.fromEntries(new URLSearchParams(document.cookie.replaceAll('; ', '&')))),
  // An unknown or finished id is ignored. The cancelled request itself rejects in `send`.
  cancel: (id) => Promise.resolve(pending.get(id)?.abort()),
};

/** The link isn't part of the page, so the app's rules for links don't apply to it. */
const inTab = (href: string): void =>
  element('a', { href, target: href.startsWith('http') ? '_blank' : '_self', rel: 'noopener' }).click();

export const browser: Device['browser'] = {
  open: (address) => Promise.resolve(inTab(address)),
  // Resolves as soon as the panel is shown, not when it closes. The listeners then hear `exit`.
  view(address) {
    const events = new Listeners<string>();
    const link = element('a', { href: address, target: '_blank', rel: 'noopener' }, 'Open in a tab');
    // The app reads from this page, so the page is shown here.
    const frame = address.includes('/app-captcha') && element('iframe', { src: address, title: 'Another page' });
    void ask({ title: 'Another page', text: address, body: [frame || link], actions: ['Done'], form: 'sheet' }).then(
      () => events.tell('exit'),
    );
    return Promise.resolve({
      // All handlers share one list, so each is wrapped to react only to the event it was added
      // for. The result of `add` takes it off again.
      on: (event, handle) => events.add((type) => type === event && handle({ type })),
      // Accepts only the reading of one global, such as `window.token`. With a frame the value
      // comes in an array; with a mere link there is nothing to read, and the result is undefined.
      run(code) {
        const [, name = ''] = /^window\.(\w+)$/.exec(code) ?? [];
        return Promise.resolve(frame ? [Reflect.get(frame.contentWindow ?? {}, name)] : undefined);
      },
      close: () => Promise.resolve((frame || link).closest('dialog')?.close()),
    });
  },
};

export const share: Device['share'] = {
  possible: () => Promise.resolve(true),
  async open({ title, text, url, dialogTitle }) {
    const content = [title, text, url].filter(Boolean).join('\n');
    const pressed = await paused(() =>
      ask({ title: dialogTitle || 'Share', text: content, actions: ['Cancel', 'Send'], form: 'sheet' }),
    );
    // A closed panel gives null and rejects just like Cancel.
    if (pressed !== 'Send') throw new Error('Share canceled');
  },
};

export const clipboard: Device['clipboard'] = {
  write: (text) => navigator.clipboard.writeText(text),
};

const toggle = (name: string, checked: boolean, set: (on: boolean) => void): HTMLElement => {
  const box = element('input', { type: 'checkbox', checked });
  box.onchange = () => set(box.checked);
  return element('label', {}, name, box);
};

/**
 * Any action other than `biometric` shows the switch for notifications. Switching that off stores
 * `denied`, not `prompt`.
 */
export const settings: Device['settings'] = {
  open(action) {
    const { notifications, biometry } = phone();
    const body = [
      action === 'biometric'
        ? toggle('Fingerprint', biometry !== 'none', (on) => setPhone({ biometry: on ? 'touch' : 'none', refused: 0 }))
        : toggle('Notifications', notifications === 'granted', (on) =>
            setPhone({ notifications: on ? 'granted' : 'denied' }),
          ),
    ];
    // The caller goes on while the panel is still open, and each switch takes effect as soon as it
    // is changed.
    void paused(() => ask({ title: 'Settings', body, actions: ['Back to Quillfin'], form: 'screen' }));
    return Promise.resolve();
  },
};
