import { LiveUpdate } from '@capawesome/capacitor-live-update';
import type { Device } from '../device';

export const updates: Device['updates'] = {
  async state() {
    const [current, next, { bundleIds }] = await Promise.all([
      LiveUpdate.getCurrentBundle(),
      LiveUpdate.getNextBundle(),
      LiveUpdate.getBlockedBundles(),
    ]);
    return { label: current.bundleId, next: next.bundleId, failed: bundleIds };
  },
  async download({ label, url, checksum }, tell) {
    const { bundleIds } = await LiveUpdate.getDownloadedBundles();
    if (bundleIds.includes(label)) return;
    const listening = await LiveUpdate.addListener('downloadBundleProgress', ({ progress }) => tell(progress));
    try {
      await LiveUpdate.downloadBundle({ bundleId: label, url, checksum });
    } finally {
      await listening.remove();
    }
  },
  install: ({ label }) => LiveUpdate.setNextBundle({ bundleId: label }),
  restart: () => LiveUpdate.reload(),
  ready: async () => void (await LiveUpdate.ready()),
};
