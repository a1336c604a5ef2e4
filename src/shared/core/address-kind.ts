import { addressPattern, serviceAddresses } from '../../../contract/addresses.ts';
import { pathOf } from './navigate';

let pages: readonly PageFacts[] = [];
let shortcuts: readonly string[] = [];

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
 * Called with all pages of the app, which nothing below the app can import, and with other paths that lead to them. The
 * first page that matches an address counts.
 */
export function registerPages(all: readonly PageFacts[], others: readonly string[] = []): void {
  pages = all;
  shortcuts = others;
}

/** Several pages can share a path. */
export const pageAddresses = (): string[] => [...new Set(pages.map(({ path }) => path))];

/** Regular expressions by pattern. There are hundreds of patterns, and the app starts with one. */
const known = new Map<string, RegExp>();

function fits(path: string, pattern: string): boolean {
  const expression = known.get(pattern) ?? addressPattern(pattern);
  known.set(pattern, expression);
  return expression.test(path);
}

/** Old links lead into the signed-in area, and some end with a "/". */
const plainPath = (address: string): string =>
  pathOf(address)
    .replace(/^\/(home|ng2-page-generic)(?=\/)/, '')
    .replace(/(?<=.)\/$/, '');

export function pageAt(address: string): PageFacts | undefined {
  const path = plainPath(address);
  return pages.find((page) => fits(path, `/${page.path}`));
}

/** The nearest page above the one at this address. */
export function pageAbove(address: string): string {
  const path = plainPath(address);
  const parent = pageAt(path)?.parent;
  if (parent && parent !== path) return parent;
  const above = path.slice(0, path.lastIndexOf('/'));
  return !above || addressKind(above) === 'page' ? above || '/' : pageAbove(above);
}

/** Whether a page of the app or the service answers an address. "none" leads nowhere, so no link to it is shown. */
export function addressKind(address: string): 'page' | 'service' | 'none' {
  const path = plainPath(address);
  if (pageAt(path) || shortcuts.some((shortcut) => fits(path, `/${shortcut}`))) return 'page';
  return serviceAddresses.some((pattern) => fits(path, pattern)) ? 'service' : 'none';
}
