import { Device } from '../native/device';
import { baseUrl } from '../shared/core/addresses';
import { addressKind } from '../shared/core/address-kind';
import { inAppPath, navigateTo } from '../shared/core/navigate';
import { captureException } from '../shared/core/report';
import { isWeb } from '../shared/util/platform';

/**
 * Everything that opens an address passes through here: links in texts, partners' offers, and the older application.
 */
export function replaceWindowOpen(): void {
  if (isWeb()) return;
  window.open = (address) => {
    const path = inAppPath(String(address ?? ''));
    if (path && addressKind(path) === 'page') navigateTo(path);
    else if (path) openOutside(baseUrl() + path);
    else if (/^(https?|mailto|tel|sms|market|itms-apps):/i.test(String(address))) openOutside(String(address));
    return null;
  };
}

/** Other sites that are opened this way can't get hold of our window. */
function openOutside(address: string): void {
  Device.browser.open(address).catch(captureException);
}
