import { addressForm, serviceAddresses } from '../../../contract/addresses.ts';
import { pathOf } from './navigate';

const service = serviceAddresses.map(addressForm);
let addresses: readonly string[] = [];
let pages: RegExp[] = [];

/** Called with the paths of the app's routes, which nothing below the app can import. */
export function registerPages(paths: readonly string[]): void {
  addresses = paths;
  pages = paths.map((path) => addressForm(`/${path}`));
}

export const pageAddresses = (): readonly string[] => addresses;

/** Whether a page of the app or the service answers an address. "none" leads nowhere, so no link to it is shown. */
export function addressKind(address: string): 'page' | 'service' | 'none' {
  const whole = pathOf(address);
  // Old links lead into the signed-in area, and some end with a "/".
  const path = whole.replace(/^\/(home|ng2-page-generic)(?=\/)/, '').replace(/(?<=.)\/$/, '');
  if (pages.some((form) => form.test(path))) return 'page';
  return service.some((form) => form.test(path)) ? 'service' : 'none';
}
