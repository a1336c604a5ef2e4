/*
 * Reads facts about the phone and keeps small values in its preferences, taking each answer out of
 * the object in which the plugin wraps it.
 */
import { registerPlugin } from '@capacitor/core';
import { Device as Phone } from '@capacitor/device';
import { Preferences } from '@capacitor/preferences';
import type { Device } from '../device';

/** Our own plugin, because no package provides this. */
const Clock = registerPlugin<{ getUpTime(): Promise<{ value: number }> }>('Clock');

export const info: Device['info'] = {
  async get() {
    const { platform, model, osVersion } = await Phone.getInfo();
    return { platform, model, version: osVersion };
  },
  id: async () => (await Phone.getId()).identifier,
  upTime: async () => (await Clock.getUpTime()).value,
};

export const storage: Device['storage'] = {
  // A key that was never set gives null, not a rejection.
  get: async (key) => (await Preferences.get({ key })).value,
  set: (key, value) => Preferences.set({ key, value }),
  remove: (key) => Preferences.remove({ key }),
  clear: () => Preferences.clear(),
};
