/*
 * Downloads, installs and tidies up live updates, where a bundle's id serves as the app's `label`.
 * A downloaded bundle runs only after `install` has chosen it and the app has restarted or
 * reloaded.
 */
import { LiveUpdate } from '@capawesome/capacitor-live-update';
import type { Device } from '../device';

export const updates: Device['updates'] = {
  async state() {
    const [{ bundleId }, { bundleIds }] = await Promise.all([
      LiveUpdate.getCurrentBundle(),
      LiveUpdate.getBlockedBundles(),
    ]);
    return { label: bundleId, failed: bundleIds };
  },
  async download({ label, url, checksum }, tell) {
    const { bundleIds } = await LiveUpdate.getDownloadedBundles();
    // A bundle that is already here isn't fetched again, and `tell` is then never called.
    if (bundleIds.includes(label)) return;
    const listening = await LiveUpdate.addListener('downloadBundleProgress', ({ progress }) => tell(progress));
    try {
      await LiveUpdate.downloadBundle({ bundleId: label, url, checksum });
    } finally {
      // Runs after a failed download too, or the next download would still report to this `tell`.
      await listening.remove();
    }
  },
  install: ({ label }) => LiveUpdate.setNextBundle({ bundleId: label }),
  restart: () => LiveUpdate.reload(),
  async ready() {
    const { currentBundleId, previousBundleId, rollback } = await LiveUpdate.ready();
    return { label: currentBundleId, failed: rollback ? previousBundleId : null };
  },
  async keep(labels) {
    const [{ bundleIds }, next] = await Promise.all([LiveUpdate.getDownloadedBundles(), LiveUpdate.getNextBundle()]);
    // The bundle chosen for the next start stays even if unlisted: with a, b and c downloaded,
    // labels [a] and next b, only c is deleted.
    const others = bundleIds.filter((bundleId) => ![...labels, next.bundleId].includes(bundleId));
    await Promise.all(others.map((bundleId) => LiveUpdate.deleteBundle({ bundleId })));
  },
};
