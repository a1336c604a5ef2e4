import type { DirectoryPage, FilterEntry } from '../../../contract/institutions.ts';

export const dropdownItems = ['Featured', 'User Rating'] as const;
export type SortItem = (typeof dropdownItems)[number];

/** The current filters. Those that differ from the defaults are written after the "#" of the address. */
export interface Filters {
  /** Specialities and types, by the service's names for them and in the order of their lists. */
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

/** Whether the speciality in the address already implies online banking. */
export function onlineBySpeciality(sp = '', filters: DirectoryPage['sptagfilters'] = []): 'y' | 'n' {
  if (sp.startsWith('online')) return 'y';
  return filters.find(({ onl }) => onl)?.onl ?? 'n';
}

/** "n" means that the member has cleared a default choice. undefined means that there was nothing to choose. */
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

/** Filters that are missing or invalid in the address get their defaults. */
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

/** Adds or removes an entry. The result follows the order of the list, not the order of the taps. */
export const toggled = (entries: readonly FilterEntry[], chosen: readonly string[], param: string): string[] =>
  entries.map(paramOf).filter((entry) => chosen.includes(entry) !== (entry === param));
