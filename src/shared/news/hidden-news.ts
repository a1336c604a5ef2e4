import { linkedSignal } from '@angular/core';
import type { NewsItemRecord } from '../../../contract/news.ts';

/**
 * What the reader has blocked since a list of news was loaded. The item with which they did so stays: it says what is blocked
 * now, and offers to undo it.
 */
export function hiddenNews(loaded: () => unknown) {
  const hidden = linkedSignal<unknown, ReadonlyMap<NewsItemRecord, (item: NewsItemRecord) => boolean>>({
    source: loaded,
    computation: () => new Map(),
  });
  return {
    Hide(item: NewsItemRecord, hides: (item: NewsItemRecord) => boolean = () => false): void {
      hidden.update((items) => new Map(items).set(item, hides));
    },
    WithoutHidden(items: readonly NewsItemRecord[]): NewsItemRecord[] {
      const rules = [...hidden().values()];
      return items.filter((item) => hidden().has(item) || !rules.some((hides) => hides(item)));
    },
  };
}
