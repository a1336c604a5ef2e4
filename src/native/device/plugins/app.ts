import { App } from '@capacitor/app';
import type { Device } from '../device';
import { off } from './off';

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
