/*
 * Gives the system's search the app's items and reports which one the member opened.
 */
import { type PluginListenerHandle, registerPlugin } from '@capacitor/core';
import type { Device, SearchItem } from '../device';
import { off } from './off';

/** Our own plugin, because each system has a different search. */
const SystemSearch = registerPlugin<{
  index(options: { items: SearchItem[] }): Promise<void>;
  addListener(event: 'open', handle: (result: { uri: string }) => void): Promise<PluginListenerHandle>;
}>('SystemSearch');

export const search: Device['search'] = {
  index: (items) => SystemSearch.index({ items }),
  // The handler gets the bare `uri`, not the plugin's result object around it.
  onOpen: (handle) => off(SystemSearch.addListener('open', ({ uri }) => handle(uri))),
};
