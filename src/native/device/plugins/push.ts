import { PushNotifications, type PermissionStatus } from '@capacitor/push-notifications';
import { Badge } from '@capawesome/capacitor-badge';
import type { Device } from '../device';
import { off } from './off';

const known = ({ receive }: PermissionStatus) =>
  receive === 'granted' || receive === 'denied' ? receive : ('prompt' as const);

export const push: Device['push'] = {
  permission: async () => known(await PushNotifications.checkPermissions()),
  ask: async () => ((await PushNotifications.requestPermissions()).receive === 'granted' ? 'granted' : 'denied'),
  register: () => PushNotifications.register(),
  onToken: (handle) => off(PushNotifications.addListener('registration', ({ value }) => handle(value))),
  onFailure: (handle) => off(PushNotifications.addListener('registrationError', handle)),
  onReceived: (handle) => off(PushNotifications.addListener('pushNotificationReceived', handle)),
  onTapped: (handle) =>
    off(PushNotifications.addListener('pushNotificationActionPerformed', ({ notification }) => handle(notification))),
  badge: (count) => Badge.set({ count }),
  clear: () => PushNotifications.removeAllDeliveredNotifications(),
};
