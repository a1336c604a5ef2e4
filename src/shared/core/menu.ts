import { addressKind } from './address-kind';

export type MenuGroup =
  'top' | 'dashboards' | 'offers' | 'wallet' | 'investments' | 'credit' | 'identity' | 'professionals' | 'settings';

/** An entry that leads to a page: the menu, the settings and the tab bars draw from the same rows. */
export interface MenuRow {
  label: string;
  address: string;
  group: MenuGroup;
  icon: string;
  /** The filled form, for a tab while it is the current one. */
  icon_on?: string;
  /** A second line, in lists. */
  note?: string;
  /** Shown only while this holds. */
  when?: () => boolean;
}

let load = (): Promise<MenuRow[]> => Promise.resolve([]);

/** Called once by the app, which knows all areas. */
export const registerMenu = (loader: () => Promise<MenuRow[]>): void => void (load = loader);

/** The rows that lead somewhere. */
export const menuRows = async (): Promise<MenuRow[]> =>
  (await load()).filter(({ address }) => addressKind(address) !== 'none');

/** Those of one group that apply now; in a computed value it follows what the conditions read. */
export const inGroup = (rows: readonly MenuRow[], group: MenuGroup): MenuRow[] =>
  rows.filter((row) => row.group === group && (row.when?.() ?? true));
