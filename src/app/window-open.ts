import { Device } from '../native/device';
import { baseUrl } from '../shared/core/addresses';
import { addressKind } from '../shared/core/address-kind';
import { inAppPath, navigateTo } from '../shared/core/navigate';
import { captureException } from '../shared/core/report';
import { isWeb } from '../shared/util/platform';

/**
 * Everything that opens an address passes through here: links in texts, partners' offers, and the older application.
 * `show` tells the member when nothing opens.
 */
export function replaceWindowOpen(show: (text: string) => void): void {
  if (isWeb()) return;
  /** Other sites that are opened this way can't get hold of our window. */
  const openOutside = (address: string): void =>
    void Device.browser.open(address).catch((failure: Error) => {
      captureException(failure);
      show(failure.message);
    });
  window.open = (address) => {
    const path = inAppPath(String(address ?? ''));
    if (path && addressKind(path) === 'page') navigateTo(path);
    else if (path) openOutside(baseUrl() + path);
    else if (/^(https?|mailto|tel|sms|market|itms-apps):/i.test(String(address))) openOutside(String(address));
    return null;
  };
}
