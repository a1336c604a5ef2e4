/*
 * Connects the app's push operations to the notification plugin and the badge plugin. Permission
 * answers are narrowed to the states the app knows, and event subscriptions go through `off`.
 */
import { PushNotifications, type PermissionStatus } from '@capacitor/push-notifications';
import { Badge } from '@capawesome/capacitor-badge';
import type { Device } from '../device';
import { off } from './off';

/**
 * Android can also answer 'prompt-with-rationale', which becomes 'prompt' here.
 */
const known = ({ receive }: PermissionStatus) =>
  receive === 'granted' || receive === 'denied' ? receive : ('prompt' as const);

export const push: Device['push'] = {
  permission: async () => known(await PushNotifications.checkPermissions()),
  // Once the member was asked, whatever isn't 'granted' counts as 'denied', even a 'prompt' that
  // `permission` would still report.
  ask: async () => ((await PushNotifications.requestPermissions()).receive === 'granted' ? 'granted' : 'denied'),
  register: () => PushNotifications.register(),
  onToken: (handle) => off(PushNotifications.addListener('registration', ({ value }) => handle(value))),
  onFailure: (handle) => off(PushNotifications.addListener('registrationError', handle)),
  onReceived: (handle) => off(PushNotifications.addListener('pushNotificationReceived', handle)),
  // The plugin's event also tells which action was chosen. Only the notification is passed on.
  onTapped: (handle) =>
    off(PushNotifications.addListener('pushNotificationActionPerformed', ({ notification }) => handle(notification))),
  async badge(count) {
    // Without the permission, an iPhone shows no number, and the plugin would ask for it out of the blue.
    if ((await PushNotifications.checkPermissions()).receive === 'granted') await Badge.set({ count });
  },
  clear: () => PushNotifications.removeAllDeliveredNotifications(),
};
