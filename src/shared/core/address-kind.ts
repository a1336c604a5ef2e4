import { addressPattern, serviceAddresses } from '../../../contract/addresses.ts';
import { pathOf } from './navigate';

const service = serviceAddresses.map(addressPattern);
let addresses: readonly string[] = [];
let pages: RegExp[] = [];
let rows: { pattern: RegExp; page: PageFacts }[] = [];

/** The part of a page's row that code below the app may ask for. */
export interface PageFacts {
  path: string;
  /**
   * A main page has the tab bar, a sub page the way back. A step is a sub page on the way to something else, for example
   * of a payment or the sign-in: pulling it down doesn't start it again, and the app never opens on it by itself.
   */
  kind: 'main' | 'sub' | 'step';
  /** In a wide window, main pages and those below them have the menu beside them. This one and those below it don't. */
  menu?: false;
  /** The address of the page above, if it isn't what is left of the path without its end. */
  parent?: string;
}

/**
 * Called with the paths of the app's routes, which nothing below the app can import, and with other paths that lead to
 * these pages.
 */
export function registerPages(paths: readonly string[], others: readonly string[] = []): void {
  addresses = paths;
  pages = [...paths, ...others].map((path) => addressPattern(`/${path}`));
}

/** Called with the rows of all pages. The first one that matches an address counts. */
export function registerRows(all: readonly PageFacts[]): void {
  rows = all.map((page) => ({ pattern: addressPattern(`/${page.path}`), page }));
}

export const pageAddresses = (): readonly string[] => addresses;

/** Old links lead into the signed-in area, and some end with a "/". */
const plainPath = (address: string): string =>
  pathOf(address)
    .replace(/^\/(home|ng2-page-generic)(?=\/)/, '')
    .replace(/(?<=.)\/$/, '');

export function pageAt(address: string): PageFacts | undefined {
  const path = plainPath(address);
  return rows.find(({ pattern }) => pattern.test(path))?.page;
}

/** The nearest page above the one at this address. */
export function pageAbove(address: string): string {
  const path = plainPath(address);
  const parent = pageAt(path)?.parent;
  if (parent && parent !== path) return parent;
  const above = path.slice(0, path.lastIndexOf('/'));
  return !above || pages.some((pattern) => pattern.test(above)) ? above || '/' : pageAbove(above);
}

/** Whether a page of the app or the service answers an address. "none" leads nowhere, so no link to it is shown. */
export function addressKind(address: string): 'page' | 'service' | 'none' {
  const path = plainPath(address);
  if (pages.some((pattern) => pattern.test(path))) return 'page';
  return service.some((pattern) => pattern.test(path)) ? 'service' : 'none';
}
