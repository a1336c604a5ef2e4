import { App } from '@capacitor/app';
import { registerPlugin } from '@capacitor/core';
import { Device as Phone } from '@capacitor/device';
import { Preferences } from '@capacitor/preferences';
import type { Device } from '../device';
import { off } from './off';

/** Our own plugin, because no package provides this. */
const Clock = registerPlugin<{ getUpTime(): Promise<{ value: number }> }>('Clock');

export const app: Device['app'] = {
  info: () => App.getInfo(),
  on: (event, handle) =>
    off(event === 'back' ? App.addListener('backButton', handle) : App.addListener(event as 'pause', handle)),
  async onOpen(handle) {
    const start = await App.getLaunchUrl();
    if (start?.url) handle(start.url);
    return off(App.addListener('appUrlOpen', ({ url }) => handle(url)));
  },
  minimize: () => App.minimizeApp(),
};

export const info: Device['info'] = {
  async get() {
    const { platform, model, osVersion } = await Phone.getInfo();
    return { platform, model, version: osVersion };
  },
  id: async () => (await Phone.getId()).identifier,
  upTime: async () => (await Clock.getUpTime()).value,
};

export const storage: Device['storage'] = {
  get: async (key) => (await Preferences.get({ key })).value,
  set: (key, value) => Preferences.set({ key, value }),
  remove: (key) => Preferences.remove({ key }),
  clear: () => Preferences.clear(),
};
