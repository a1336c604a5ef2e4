/*
 * Turns a news item into a menu of things to block and closes with the action that the reader
 * chose. One computed record maps labels to actions: the list receives only its keys, and the
 * chosen key is looked up in it again.
 */
import { Component, computed } from '@angular/core';
import type { NewsItemRecord } from '../../../contract/news.ts';
import { OverlayContent } from '../overlay/overlay-content';
import { PopupList } from '../overlay/popup-list';

export type NewsAction = { type: 'block-author' } | { type: 'block-paywalls' } | { type: 'block-tag'; value: string };

/** Lets a reader hide a news item, its source or its topics. */
@Component({
  selector: 'news-box-more-options',
  imports: [PopupList],
  template: '<popup-list [entries]="entries()" (choose)="Action($event)" />',
})
export class NewsBoxMoreOptionPopupComponent extends OverlayContent<{ item: NewsItemRecord }, NewsAction> {
  private readonly _actions = computed((): Record<string, NewsAction> => {
    const { author, tags } = this.data().item;
    // Labels are the keys, so a tag that occurs twice gives one entry. Tags come first and
    // paywalls last, because the list keeps insertion order.
    return {
      ...Object.fromEntries(tags.map((tag) => [`Block “${tag}”`, { type: 'block-tag', value: tag }])),
      [`Block ${author}`]: { type: 'block-author' },
      'Block content behind paywalls': { type: 'block-paywalls' },
    };
  });
  protected readonly entries = computed(() => Object.keys(this._actions()).map((name) => ({ value: name, name })));

  protected Action(name: string): void {
    this.closeDialog?.(this._actions()[name]);
  }
}
