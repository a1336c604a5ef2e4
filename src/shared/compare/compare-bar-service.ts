import { Service, signal } from '@angular/core';
import { onForget } from '../core/forget';
import { type CompareItem, LocalStorage } from '../core/stored';

export type { CompareItem } from '../core/stored';

/** Only products of the same category can be compared. */
export interface CompareCategory {
  base: string;
  sub?: string;
}

const sameCategory = ({ ptype, psubtype }: CompareItem, { base, sub }: CompareCategory): boolean =>
  ptype === base && (psubtype ?? '') === (sub ?? '');

/** The products that the visitor chose to compare, on all pages. Check boxes and the bar read them from here. */
@Service()
export class CompareBarService {
  private readonly _items = signal<readonly CompareItem[]>(LocalStorage.get('compare_items') ?? []);

  constructor() {
    onForget(() => this._items.set([]));
  }

  toggleCompare({ compare, item }: { compare: boolean; item: CompareItem }): void {
    const others = this._items().filter(({ pid, ptype }) => pid !== item.pid || ptype !== item.ptype);
    this._Keep(compare ? [...others, item] : others);
  }

  /** The products in the order in which they were chosen. */
  getSavedProducts(category: CompareCategory): CompareItem[] {
    return this._items().filter((item) => sameCategory(item, category));
  }

  isCompared(category: CompareCategory, pid: string): boolean {
    return this.getSavedProducts(category).some((item) => item.pid === pid);
  }

  clearSavedProducts(category: CompareCategory): void {
    this._Keep(this._items().filter((item) => !sameCategory(item, category)));
  }

  private _Keep(items: CompareItem[]): void {
    this._items.set(items);
    LocalStorage.set('compare_items', items.length ? items : null);
  }
}
