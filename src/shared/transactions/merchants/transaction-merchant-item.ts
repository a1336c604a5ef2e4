/*
 * Renders one merchant entry as a row of picture, texts and amounts. Everything shown is derived
 * from the `item` input through signals, with the category looked up in the service by the entry's
 * subcategory id. The only state of its own is the logo: the template clears it when the image
 * fails to load, and the category mark then takes its place.
 */
import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import note from '@phosphor-icons/core/regular/note.svg';
import recurring from '@phosphor-icons/core/regular/repeat.svg';
import type { MerchantEntry } from '../../../../contract/transactions.ts';
import { pageParts } from '../../forms/page-parts';
import { TransactionsService } from '../../money/transactions-service';
import { CategoryMark } from '../../categories/category-mark';
import { counted } from '../../util/numbers';
import { totalText } from '../row/row-texts';

/** A merchant with the total of its transactions, as a row. */
@Component({
  selector: 'transaction-merchant-item',
  imports: [CategoryMark, pageParts],
  template: `
    <span class="qf-tile" aria-hidden="true">
      @if (logo(); as src) {
        <img [src]="src" alt="" loading="lazy" (error)="logo.set(null)" />
      } @else {
        <category-mark [of]="category()" />
      }
    </span>
    <span class="qf-row-main">
      <span class="qf-name">{{ item().userDisplayMerchantName }}</span>
      <span class="qf-support qf-muted">
        {{ item().userSubcategoryName }}{{ others() }}
        @if (item().subscription) {
          <span role="img" aria-label="Recurring"><qf-icon [src]="recurring" /></span>
        }
        @if (item().hasNote) {
          <span role="img" aria-label="Has a note"><qf-icon [src]="note" /></span>
        }
      </span>
    </span>
    <span class="qf-row-end">
      @if (total(); as total) {
        <span class="qf-money" [class.qf-good]="total.startsWith('+')">{{ total }}</span>
      }
      <span class="qf-support qf-muted">{{ count() }}</span>
    </span>
  `,
  styleUrl: 'transaction-merchant-item.scss',
})
export class TransactionMerchantItemComp {
  readonly item = input.required<MerchantEntry>();

  protected readonly note = note;
  protected readonly recurring = recurring;
  private readonly _service = inject(TransactionsService);

  /**
   * Writable, because the image's error handler sets it to null. A new item computes it again, so
   * one broken logo doesn't carry over to the next merchant.
   */
  protected readonly logo = linkedSignal(() => this.item().logo);
  protected readonly category = computed(() => this._service.GetCategoryById(this.item().userSubcategoryId));
  /**
   * The count includes the category that is already named in the row, hence minus one: 3 gives "
   * +2 more categories", 2 gives " +1 more category", and 1 or 0 gives nothing. The leading space
   * is needed because the template joins both texts directly.
   */
  protected readonly others = computed(() => {
    const more = this.item().otherUserCategoriesCount - 1;
    return more > 0 ? ` +${more} more ${more === 1 ? 'category' : 'categories'}` : '';
  });
  /** Empty if none of the transactions count. */
  protected readonly total = computed(() => {
    // Only null hides the amount; a total of 0 still goes through `totalText`.
    const { total } = this.item();
    return total === null ? '' : totalText(total);
  });
  protected readonly count = computed(() => counted(this.item().transactionCount, 'transaction'));
}
