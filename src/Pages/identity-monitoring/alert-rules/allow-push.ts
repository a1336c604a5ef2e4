import { nativeApp } from '../../../native/native-app';
import type { ngModalDialog } from '../../../shared/overlay/modal-dialog';
import { isNativeApp } from '../../../shared/util/platform';

/** Whether the phone may show notifications now. Where it blocks them, the member is told how to change that. */
export async function allowPush(host: ngModalDialog): Promise<boolean> {
  if (!isNativeApp()) return false;
  const { HasNotificationPermissions } = await import('../../../native/app-notifications');
  if ((await HasNotificationPermissions()) === 'disabled') {
    const { MonitoringAlertDisabledPushNotificationOv } = await import('./push-disabled-ov');
    if ((await host.Ask(MonitoringAlertDisabledPushNotificationOv)) !== 'granted') return false;
  }
  return nativeApp.EnablePushNotifications();
}
