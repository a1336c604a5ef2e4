import { NgTemplateOutlet } from '@angular/common';
import {
  booleanAttribute,
  Component,
  effect,
  input,
  linkedSignal,
  output,
  type TemplateRef,
  viewChild,
} from '@angular/core';
import type { TransactionRecord } from '../../../../contract/transactions.ts';
import { TransactionItemComp, type TransactionRowEvent } from '../row/transaction-item';
import { dayText } from '../row/row-texts';
import { type Block, blocksOf, heightOf } from './blocks';
import { NearObserver, NearView } from './near-view';

/** A list of transactions by day. It can be very long, so only the blocks near the screen are rendered. */
@Component({
  selector: 'transactions-list',
  imports: [NearView, NgTemplateOutlet, TransactionItemComp],
  providers: [NearObserver],
  template: `
    @for (block of blocks(); track block.key; let first = $first, last = $last) {
      <div
        #view="nearView"
        [near-view]="first"
        [style.height.px]="view.near() ? null : (view.height() ?? heightOf(block))"
      >
        @if (view.near()) {
          @for (day of block.days; track day.day) {
            @if (day.day) {
              <h2 class="qf-day">{{ dayText(day.day) }}</h2>
            }
            <div class="qf-card qf-rows" [class.goes-on]="!day.day && !last" [class.begun]="!day.day && !first">
              @for (item of day.rows; track item.id) {
                @if (row(); as row) {
                  <ng-container *ngTemplateOutlet="row; context: { $implicit: item }" />
                } @else {
                  <transaction-item
                    [attr.data-id]="item.id"
                    [item]="item"
                    [show_inner_date]="!day.day"
                    [selecting]="selecting()"
                    [selected]="selected().has(item.id)"
                    (selectedChange)="onSelect.emit({ id: item.id, checked: $event })"
                    (onEdit)="onEdit.emit($event)"
                  />
                }
              }
            </div>
          }
        }
      </div>
    }
    <div #end="nearView" [near-view]="false"></div>
  `,
  styleUrl: 'transactions-list.scss',
  host: { '[class.whole]': '!by_day()' },
})
export class TransactionsList {
  readonly transactions = input.required<readonly TransactionRecord[]>();
  /** False if the list has another order. Each row then shows its own day. */
  readonly by_day = input(true, { transform: booleanAttribute });
  /** A template for the rows, if they differ from the usual ones. */
  readonly row = input<TemplateRef<{ $implicit: TransactionRecord }>>();
  /** The member is selecting transactions to change them together. */
  readonly selecting = input(false);
  readonly selected = input<ReadonlySet<string>>(new Set());
  readonly onSelect = output<{ id: string; checked: boolean }>();
  readonly onEdit = output<TransactionRowEvent>();
  /** The end of the list is near, so the page should load more. */
  readonly nearEnd = output();

  protected readonly dayText = dayText;
  protected readonly heightOf = heightOf;
  protected readonly blocks = linkedSignal<readonly TransactionRecord[], Block[]>({
    source: this.transactions,
    computation: (transactions, before) => blocksOf(transactions, this.by_day(), before?.value),
  });
  private readonly _end = viewChild.required<NearView>('end');

  constructor() {
    effect(() => {
      // Runs again after more transactions have loaded, because the end may still be near.
      if (this.transactions().length && this._end().near()) this.nearEnd.emit();
    });
  }
}
