import type { SearchItem } from '../device';

const key = 'phone-search';

/** Stores what this phone's search can find. */
export const setSearchable = (items: SearchItem[]): void => localStorage.setItem(key, JSON.stringify(items));

const matches = ({ title, keywords }: SearchItem, words: string[]): boolean => {
  const text = [title, ...keywords].join(' ').toLowerCase();
  return words.every((word) => text.includes(word));
};

/** The first few items that contain every word. */
export function searchPhone(term: string): SearchItem[] {
  const words = term.toLowerCase().split(/\s+/).filter(Boolean);
  const items = JSON.parse(localStorage.getItem(key) ?? '[]') as SearchItem[];
  return words.length ? items.filter((item) => matches(item, words)).slice(0, 5) : [];
}
