import { baseUrl } from '../shared/core/addresses';
import { addressKind } from '../shared/core/address-kind';
import { inAppPath, navigateTo } from '../shared/core/navigate';
import { isWeb } from '../shared/util/platform';

const original = window.open.bind(window);

/** Whatever opens an address comes through here: links of texts, partners' offers, the older application. */
export function replaceWindowOpen(): void {
  if (isWeb()) return;
  window.open = (address, target = '_blank') => {
    const path = inAppPath(String(address ?? ''));
    if (path && addressKind(path) === 'page') navigateTo(path);
    else if (path) openOutside(baseUrl() + path);
    else if (/^(https?|mailto|tel|sms|market|itms-apps):/i.test(String(address))) openOutside(String(address), target);
    return null;
  };
}

/** Others' pages get no handle on ours. */
function openOutside(address: string, target = '_blank'): void {
  original(address, target === '_blank' ? target : '_self', 'noopener');
}
