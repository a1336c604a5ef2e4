import { linkedSignal } from '@angular/core';
import type { NewsItemRecord } from '../../../contract/news.ts';

/** The source or the topic that the reader has blocked in a news item. */
export interface Blocked {
  source?: string;
  tag?: string;
}

/**
 * What the reader has blocked since a list of news was loaded. The item with which they did so stays: it says what is blocked
 * now, and offers to undo it.
 */
export function hiddenNews(loaded: () => unknown) {
  const hidden = linkedSignal<unknown, ReadonlyMap<NewsItemRecord, Blocked>>({
    source: loaded,
    computation: () => new Map(),
  });
  return {
    Hide(item: NewsItemRecord, blocked: Blocked = {}): void {
      hidden.update((items) => new Map(items).set(item, blocked));
    },
    WithoutHidden(items: readonly NewsItemRecord[]): NewsItemRecord[] {
      const all = [...hidden().values()];
      const isBlocked = ({ source_name, tags }: NewsItemRecord): boolean =>
        all.some(({ source, tag }) => source === source_name || (tag !== undefined && tags.includes(tag)));
      return items.filter((item) => hidden().has(item) || !isBlocked(item));
    },
  };
}
