import { nativeApp } from '../../../native/native-app';
import type { ngModalDialog } from '../../../shared/overlay/modal-dialog';
import { isNativeApp } from '../../../shared/util/platform';

/**
 * Asks for permission to show notifications, and returns whether the app has it. If the phone blocks them, a dialog
 * explains how to change that.
 */
export async function allowPush(host: ngModalDialog): Promise<boolean> {
  if (!isNativeApp()) return false;
  const { HasNotificationPermissions } = await import('../../../native/app-notifications');
  if ((await HasNotificationPermissions()) === 'disabled') {
    const { MonitoringAlertDisabledPushNotificationOv } = await import('./push-disabled-ov');
    if ((await host.Ask(MonitoringAlertDisabledPushNotificationOv)) !== 'granted') return false;
  }
  return nativeApp.EnablePushNotifications();
}
