/*
 * Shows the comparison bar for the category of credit cards and opens the comparison as an
 * overlay. Of the chosen items, only their ids are handed on.
 */
import { Component } from '@angular/core';
import { CompareBar } from '../../compare/compare-bar';
import type { CompareItem } from '../../compare/compare-bar-service';
import { dialogHost } from '../../overlay/modal-dialog';
import { cardCategory } from './card-category';

/** The comparison bar of pages with credit cards. */
@Component({
  selector: 'card-compare-bar',
  imports: [CompareBar],
  template: '<compare-bar [category]="category" (openCompare)="Open($event)" />',
})
export class CardCompareBar {
  protected readonly category = cardCategory;
  private readonly _dialog = dialogHost();

  protected async Open(items: CompareItem[]): Promise<void> {
    // Imported on demand, so this file doesn't pull the overlay into the page's first load.
    const { CompareCardsOv } = await import('./compare-cards-ov');
    await this._dialog.Ask(
      CompareCardsOv,
      items.map(({ pid }) => pid),
    );
  }
}
