import { settings } from '../shared/core/settings';
import { LocalStorage } from '../shared/core/stored';
import { userIp } from '../shared/http/http-module';
import { HideSpinner, ShowSpinner } from './components/spinner';
import { Device } from './device';

/** Opens a draft in the member's own mail app. */
export const OpenEmail = (subject: string, body: string, to = settings.support): Promise<void> =>
  Device.browser.open(`mailto:${to}?subject=${encodeURIComponent(subject)}&body=${encodeURIComponent(body)}`);

export async function OpenEmailError(code: string | number): Promise<null> {
  ShowSpinner();
  try {
    const ip = await userIp().catch(() => null);
    // An older app kept it under the bare name.
    const support_id = localStorage.getItem('cy_support_id') ?? LocalStorage.get('support_id');
    const lines = [
      'Please help me with an error I encountered while using Quillfin. Details are below:',
      ...(ip ? [`IP Address: ${ip}`] : []),
      ...(support_id ? [`Support ID: ${support_id}`] : []),
      `Error Code: ${code}`,
    ];
    // The mailto scheme has its own line ends.
    await OpenEmail('Internal Error', lines.join('\r\n\r\n'));
  } finally {
    HideSpinner();
  }
  return null;
}
