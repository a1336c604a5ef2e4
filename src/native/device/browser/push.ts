/*
 * Imitates push notifications and the number on the app's icon, on top of the stored phone state.
 * Notifications come in through `Receive` and `Tap` and go out as the events of the Capacitor
 * plugin. These events are kept until somebody listens, because a notification can arrive before
 * the app has added its listeners.
 */
import { WebPlugin } from '@capacitor/core';
import type { PushNotificationSchema, PushNotificationsPlugin } from '@capacitor/push-notifications';
import type { BadgePlugin } from '@capawesome/capacitor-badge';
import { isNativeIOS } from '../../../shared/util/platform';
import type { Notification } from '../device';
import { paused } from './app';
import { ask } from './panel';
import { phone, setPhone } from './state';

/**
 * Each call makes a new id, so the same notification has different ids when it is received and
 * when it is tapped.
 */
const recordOf = ({ data, ...texts }: Notification): PushNotificationSchema => ({
  id: crypto.randomUUID(),
  data: data ?? {},
  ...texts,
});

type Methods = 'checkPermissions' | 'requestPermissions' | 'register' | 'removeAllDeliveredNotifications';

class PushNotifications extends WebPlugin implements Pick<PushNotificationsPlugin, Methods> {
  constructor() {
    super();
    // If the app was closed on the home screen, the tapped notification waits in the phone's state
    // until the app has started again. It is cleared once told, or the next start would repeat the
    // tap.
    const { tapped } = phone();
    if (tapped) this.Tap(tapped);
    setPhone({ tapped: null });
  }

  checkPermissions = async () => ({ receive: phone().notifications });
  requestPermissions = async () => {
    // The panel appears only while the question is open. After an answer the stored one is
    // returned, and closing the panel counts as a refusal.
    if (phone().notifications === 'prompt') {
      const pressed = await paused(() =>
        ask({ title: 'Allow Quillfin to send you notifications?', actions: ["Don't allow", 'Allow'] }),
      );
      setPhone({ notifications: pressed === 'Allow' ? 'granted' : 'denied' });
    }
    return this.checkPermissions();
  };
  register = async () => {
    const { token } = phone();
    setPhone({ token });
    // The timer lets `register` resolve first, so the token arrives as a separate event
    // afterwards.
    setTimeout(() => this.notifyListeners('registration', { value: token }, true));
  };
  /**
   * Empties the list from which the home screen draws its notifications.
   */
  removeAllDeliveredNotifications = async () => setPhone({ arrived: [] });

  /** A notification has arrived while the app is open. */
  Receive(notification: Notification): void {
    this.notifyListeners('pushNotificationReceived', recordOf(notification), true);
  }

  /** Somebody has tapped a notification. */
  Tap(notification: Notification): void {
    const action = { actionId: 'tap', notification: recordOf(notification) };
    this.notifyListeners('pushNotificationActionPerformed', action, true);
  }
}
export const pushNotifications = new PushNotifications();

class Badge extends WebPlugin implements Pick<BadgePlugin, 'set'> {
  set: BadgePlugin['set'] = async ({ count }) => {
    // An iPhone shows no number without the permission for notifications, so the plugin asks for it.
    if (isNativeIOS()) await pushNotifications.requestPermissions();
    // The number is stored even if the permission was refused. The home screen shows 3 as `3
    // unread`, and nothing for 0.
    setPhone({ badge: count });
  };
}
const badge = new Badge();

export { badge as Badge, pushNotifications as PushNotifications };
