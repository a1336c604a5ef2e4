import { addressPattern, serviceAddresses } from '../../../contract/addresses.ts';
import { pathOf } from './navigate';

const service = serviceAddresses.map(addressPattern);
let addresses: readonly string[] = [];
let pages: RegExp[] = [];
let parents: { pattern: RegExp; parent: string }[] = [];

/**
 * Called with the paths of the app's routes, which nothing below the app can import, and with other paths that lead to
 * these pages.
 */
export function registerPages(paths: readonly string[], others: readonly string[] = []): void {
  addresses = paths;
  pages = [...paths, ...others].map((path) => addressPattern(`/${path}`));
}

/** Called with the addresses whose parent page doesn't follow from their path. */
export function registerParents(rows: readonly { path: string; parent: string }[]): void {
  parents = rows.map(({ path, parent }) => ({ pattern: addressPattern(`/${path}`), parent }));
}

export const pageAddresses = (): readonly string[] => addresses;

/** Old links lead into the signed-in area, and some end with a "/". */
const plainPath = (address: string): string =>
  pathOf(address)
    .replace(/^\/(home|ng2-page-generic)(?=\/)/, '')
    .replace(/(?<=.)\/$/, '');

/** The nearest page above the one at this address. */
export function pageAbove(address: string): string {
  const path = plainPath(address);
  const named = parents.find(({ pattern, parent }) => pattern.test(path) && parent !== path);
  if (named) return named.parent;
  const above = path.slice(0, path.lastIndexOf('/'));
  return !above || pages.some((pattern) => pattern.test(above)) ? above || '/' : pageAbove(above);
}

/** Whether a page of the app or the service answers an address. "none" leads nowhere, so no link to it is shown. */
export function addressKind(address: string): 'page' | 'service' | 'none' {
  const path = plainPath(address);
  if (pages.some((pattern) => pattern.test(path))) return 'page';
  return service.some((pattern) => pattern.test(path)) ? 'service' : 'none';
}
