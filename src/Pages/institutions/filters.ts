import type { DirectoryPage, FilterEntry } from '../../../contract/institutions.ts';

export const dropdownItems = ['Featured', 'User Rating'] as const;
export type SortItem = (typeof dropdownItems)[number];

/** What the list is narrowed to. The address says it after its "#", as far as it differs from what the address means. */
export interface Filters {
  /** Specialities and types, by what the service calls them, in the order of their lists. */
  sp: string[];
  it: string[];
  onl: 'y' | 'n';
  name: string;
  srt: SortItem;
  page: number;
}

export const paramOf = ({ param, text }: FilterEntry): string => param ?? text;
export const defaultsIn = (entries: readonly FilterEntry[]): string[] =>
  entries.filter((entry) => entry.default).map(paramOf);

/** Whether the speciality in the address already means online banking. */
export function onlineBySpeciality(sp = '', filters: DirectoryPage['sptagfilters'] = []): 'y' | 'n' {
  if (sp.startsWith('online')) return 'y';
  return filters.find(({ onl }) => onl)?.onl ?? 'n';
}

/** "n" says that what holds by default was taken back; nothing says that nothing was chosen. */
export function getFilters(chosen: readonly string[], by_default: readonly string[]): string | undefined {
  if (chosen.length) return chosen.join(',');
  return by_default.length ? 'n' : undefined;
}

export function fragmentOf(filters: Filters, defaults: Filters): string {
  const named = new URLSearchParams();
  const name = (key: string, value: string | undefined, usual: string | undefined): void => {
    if (value !== undefined && value !== usual) named.set(key, value);
  };
  for (const key of ['sp', 'it'] as const)
    name(key, getFilters(filters[key], defaults[key]), getFilters(defaults[key], []));
  name('onl', filters.onl, defaults.onl);
  name('name', filters.name, '');
  name('srt', filters.srt, defaults.srt);
  name('p', String(filters.page), '1');
  return named.toString();
}

/** What an address doesn't say, or says wrongly, is as usual. */
export function filtersOf(fragment: string, defaults: Filters): Filters {
  const named = new URLSearchParams(fragment);
  const list = (key: 'sp' | 'it'): string[] => {
    const value = named.get(key);
    if (value === null) return defaults[key];
    return value === 'n' ? [] : value.split(',').filter(Boolean);
  };
  const online = named.get('onl');
  return {
    sp: list('sp'),
    it: list('it'),
    onl: online === 'y' || online === 'n' ? online : defaults.onl,
    name: named.get('name') ?? '',
    srt: dropdownItems.find((item) => item === named.get('srt')) ?? defaults.srt,
    page: Math.max(1, Math.trunc(Number(named.get('p'))) || 1),
  };
}

/** In the order of the list, whatever was tapped first. */
export const toggled = (entries: readonly FilterEntry[], chosen: readonly string[], param: string): string[] =>
  entries.map(paramOf).filter((one) => chosen.includes(one) !== (one === param));
