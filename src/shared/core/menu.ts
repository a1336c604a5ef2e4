import { addressKind } from './address-kind';

export type MenuGroup =
  'top' | 'dashboards' | 'offers' | 'wallet' | 'investments' | 'credit' | 'identity' | 'professionals' | 'settings';

/** An entry that leads to a page. The menu, the settings and the tab bars are all built from these rows. */
export interface MenuRow {
  label: string;
  address: string;
  group: MenuGroup;
  icon: string;
  /** The filled icon, for a tab while it is the current one. */
  icon_on?: string;
  /** A second line, in lists. */
  note?: string;
  /** The row is shown only while this returns true. */
  when?: () => boolean;
}

let load = (): Promise<MenuRow[]> => Promise.resolve([]);

/** Called once by the app, which knows all areas. */
export const registerMenu = (loader: () => Promise<MenuRow[]>): void => void (load = loader);

/** The rows whose address exists in this build. */
export const menuRows = async (): Promise<MenuRow[]> =>
  (await load()).filter(({ address }) => addressKind(address) !== 'none');

/** The rows of a group that apply now. Inside a computed value, this follows the signals that the conditions read. */
export const inGroup = (rows: readonly MenuRow[], group: MenuGroup): MenuRow[] =>
  rows.filter((row) => row.group === group && (row.when?.() ?? true));
