import { App } from '@capacitor/app';
import type { Device } from '../device';
import { off } from './off';

export const app: Device['app'] = {
  info: () => App.getInfo(),
  on: (event, handle) =>
    off(event === 'back' ? App.addListener('backButton', handle) : App.addListener(event as 'pause', handle)),
  // The system keeps the address that started the app for the first listener.
  onOpen: (handle) => off(App.addListener('appUrlOpen', ({ url }) => handle(url))),
  minimize: () => App.minimizeApp(),
};
