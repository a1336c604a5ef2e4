import { Component, viewChild } from '@angular/core';
import { CompareBar } from '../../compare/compare-bar';
import type { CompareItem } from '../../compare/compare-bar-service';
import { ngModalDialog } from '../../overlay/modal-dialog';
import { cardCategory } from './card-category';

/** The comparison bar of pages with credit cards. */
@Component({
  selector: 'card-compare-bar',
  imports: [CompareBar, ngModalDialog],
  template: `
    <compare-bar [category]="category" (openCompare)="Open($event)" />
    <modal-dialog />
  `,
})
export class CardCompareBar {
  protected readonly category = cardCategory;
  private readonly _dialog = viewChild.required(ngModalDialog);

  protected async Open(items: CompareItem[]): Promise<void> {
    const { CompareCardsOv } = await import('./compare-cards-ov');
    await this._dialog().Ask(
      CompareCardsOv,
      items.map(({ pid }) => pid),
    );
  }
}
