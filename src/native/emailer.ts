import { settings } from '../shared/core/settings';
import { LocalStorage } from '../shared/core/stored';
import { userIp } from '../shared/http/user-ip';
import { HideSpinner, ShowSpinner } from './components/spinner';

/** Opens a draft in the member's own mail app. */
export const OpenEmail = (subject: string, body: string, to = settings.support): void =>
  void window.open(`mailto:${to}?subject=${encodeURIComponent(subject)}&body=${encodeURIComponent(body)}`);

export async function OpenEmailError(code: string | number): Promise<null> {
  ShowSpinner();
  try {
    const ip = await userIp().catch(() => null);
    // Older versions of the app stored the id under the name without a prefix.
    const support_id = localStorage.getItem('cy_support_id') ?? LocalStorage.get('support_id');
    const lines = [
      'Please help me with an error I encountered while using Quillfin. Details are below:',
      ...(ip ? [`IP Address: ${ip}`] : []),
      ...(support_id ? [`Support ID: ${support_id}`] : []),
      `Error Code: ${code}`,
    ];
    // Mail links need these line ends.
    OpenEmail('Internal Error', lines.join('\r\n\r\n'));
  } finally {
    HideSpinner();
  }
  return null;
}
