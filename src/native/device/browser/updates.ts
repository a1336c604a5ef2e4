import type { Device } from '../device';
import { phone, setPhone, startApp } from './state';
import { hexOf } from '../../../shared/util/bytes';

/** The service serves each bundle at an address of its own, and this phone opens that address. */
export const updates: Device['updates'] = {
  state() {
    const [, label = null] = /^\/updates\/([^/]+)\//.exec(location.pathname) ?? [];
    const { next, failed } = phone().bundle;
    return Promise.resolve({ label, next, failed });
  },
  async download({ url, checksum }, tell) {
    const answer = await fetch(url);
    if (!answer.ok || !answer.body) throw new Error(`The download answered ${answer.status}`);
    const size = Number(answer.headers.get('Content-Length'));
    const parts: BlobPart[] = [];
    let got = 0;
    for (const reader = answer.body.getReader(); ;) {
      const { done, value } = await reader.read();
      if (done) break;
      parts.push(value);
      got += value.length;
      if (size) tell(Math.min(1, got / size));
    }
    const digest = hexOf(await crypto.subtle.digest('SHA-256', await new Blob(parts).arrayBuffer()));
    if (digest !== checksum) throw new Error("The download isn't what the update host described");
  },
  install: ({ label }) => Promise.resolve(setPhone({ bundle: { ...phone().bundle, next: label } })),
  restart: () => Promise.resolve(startApp()),
  ready: () => Promise.resolve(setPhone({ bundle: { ...phone().bundle, ready: true } })),
};
