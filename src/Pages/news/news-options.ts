/*
 * Offers a button for each thing about a news item that can be blocked. A click closes the dialog
 * with that row's action, and nothing is blocked here: whoever opened the dialog has to carry the
 * action out.
 */
import { Component, computed } from '@angular/core';
import type { NewsItemRecord } from '../../../contract/news.ts';
import { OverlayContent } from '../../shared/overlay/overlay-content';

/**
 * Only a tag needs a `value`, since an item can have several. The author is known from the item.
 */
export type NewsAction = { type: 'block-author' } | { type: 'block-paywalls' } | { type: 'block-tag'; value: string };

/** What a reader may not want to see any more. */
@Component({
  selector: 'news-box-more-options',
  template: `
    @for (row of rows(); track row.text) {
      <button type="button" (click)="closeDialog?.(row.action)">{{ row.text }}</button>
    }
  `,
  styles: `
    :host {
      display: grid;
      width: 270px;
    }
    button {
      min-height: var(--qf-touch);
      padding: 8px 16px;
      border: 0;
      background: none;
      color: inherit;
      font: inherit;
      text-align: left;

      &:focus-visible {
        outline-offset: -3px;
      }
    }
  `,
})
export class NewsBoxMoreOptionPopupComponent extends OverlayContent<{ item: NewsItemRecord }, NewsAction> {
  /**
   * Tags come first, so an item with two tags gives four rows and one without tags gives two.
   */
  protected readonly rows = computed((): { text: string; action: NewsAction }[] => {
    const { author, tags } = this.data().item;
    return [
      ...tags.map((tag) => ({ text: `Block “${tag}”`, action: { type: 'block-tag', value: tag } as const })),
      { text: `Block ${author}`, action: { type: 'block-author' } },
      { text: 'Block content behind paywalls', action: { type: 'block-paywalls' } },
    ];
  });
}
