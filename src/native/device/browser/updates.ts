/*
 * Plays the live update plugin in a browser, with a record in the phone's state instead of
 * installed files. A download is checked and its id listed, `setNextBundle` accepts only listed
 * ids or null, and `reload` makes the next bundle the current one and opens its address. The
 * bundle that has started then calls `ready`, which settles the record.
 */
import { WebPlugin } from '@capacitor/core';
import type { LiveUpdatePlugin } from '@capawesome/capacitor-live-update';
import { hexOf } from '../../../shared/util/bytes';
import { phone, setPhone, startApp } from './state';

type Methods =
  | 'getCurrentBundle'
  | 'getNextBundle'
  | 'getBlockedBundles'
  | 'getDownloadedBundles'
  | 'downloadBundle'
  | 'setNextBundle'
  | 'deleteBundle'
  | 'reload'
  | 'ready';

/**
 * `setPhone` merges only the top level, so the other fields of the bundle have to be copied here
 * or they would be lost.
 */
const setBundle = (fields: Partial<ReturnType<typeof phone>['bundle']>): void =>
  setPhone({ bundle: { ...phone().bundle, ...fields } });

/** The service serves each bundle at an address of its own, and this phone opens that address. */
class LiveUpdate extends WebPlugin implements Pick<LiveUpdatePlugin, Methods> {
  /**
   * The address decides, not the state: `/updates/42/index.html` gives "42", and a path outside
   * `/updates/` gives null.
   */
  getCurrentBundle = async () => ({ bundleId: /^\/updates\/([^/]+)\//.exec(location.pathname)?.[1] ?? null });
  getNextBundle = async () => ({ bundleId: phone().bundle.next });
  getBlockedBundles = async () => ({ bundleIds: phone().bundle.failed });
  getDownloadedBundles = async () => ({ bundleIds: phone().bundle.downloaded });

  downloadBundle: LiveUpdatePlugin['downloadBundle'] = async ({ bundleId, url, checksum }) => {
    const answer = await fetch(url);
    if (!answer.ok || !answer.body) throw new Error(`The download answered ${answer.status}`);
    // Without the header this is 0, and the progress below stays at 0 instead of dividing by zero.
    const totalBytes = Number(answer.headers.get('Content-Length'));
    const parts: BlobPart[] = [];
    let downloadedBytes = 0;
    for (const reader = answer.body.getReader(); ;) {
      const { done, value } = await reader.read();
      if (done) break;
      parts.push(value);
      downloadedBytes += value.length;
      // The header counts compressed bytes but the reader delivers unpacked ones, so 1500 of 1000
      // is possible and is reported as 1.
      const progress = totalBytes ? Math.min(1, downloadedBytes / totalBytes) : 0;
      this.notifyListeners('downloadBundleProgress', { bundleId, progress, downloadedBytes, totalBytes });
    }
    const digest = hexOf(await crypto.subtle.digest('SHA-256', await new Blob(parts).arrayBuffer()));
    if (digest !== checksum) throw new Error("The download isn't what the update host described");
    // Only the id is kept, not the bytes. The list is read after the download, so ids that were
    // added meanwhile aren't overwritten.
    setBundle({ downloaded: [...phone().bundle.downloaded, bundleId] });
  };
  setNextBundle: LiveUpdatePlugin['setNextBundle'] = async ({ bundleId }) => {
    // Null passes, because it stands for the bundle that came with the app.
    if (bundleId && !phone().bundle.downloaded.includes(bundleId)) throw new Error('bundle not found.');
    setBundle({ next: bundleId });
  };
  reload = async () => startApp();
  ready = async () => {
    const { current, previous, rollback, failed } = phone().bundle;
    // After a rollback `previous` is the bundle that failed. If it is "7", "7" joins the failed
    // ones and is also returned as `previousBundleId`; a second call then finds `rollback` false
    // and blocks nothing.
    const blocked = rollback && previous ? [previous] : [];
    setBundle({ ready: true, previous: current, rollback: false, failed: [...failed, ...blocked] });
    return { currentBundleId: current, previousBundleId: previous, rollback };
  };
  deleteBundle: LiveUpdatePlugin['deleteBundle'] = async ({ bundleId }) => {
    const { downloaded, next } = phone().bundle;
    const left = downloaded.filter((label) => label !== bundleId);
    // A deleted bundle can't stay the next one, or the next start would open it.
    setBundle({ downloaded: left, next: next === bundleId ? null : next });
  };
}
const liveUpdate = new LiveUpdate();

export { liveUpdate as LiveUpdate };
