import { settings } from '../shared/core/settings';
import { LocalStorage } from '../shared/core/stored';
import { userIp } from '../shared/http/user-ip';
import { isWeb } from '../shared/util/platform';
import { HideSpinner, ShowSpinner } from './components/spinner';

/** Opens a draft in the member's own mail app. */
export function OpenEmail(subject: string, body: string, to = settings.support): void {
  const address = `mailto:${to}?subject=${encodeURIComponent(subject)}&body=${encodeURIComponent(body)}`;
  // Safari opens no window once the tap is over, but it does go to an address. That isn't the first choice, because other
  // browsers ask then whether to leave a page with a form.
  if (!window.open(address) && isWeb()) location.assign(address);
}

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
