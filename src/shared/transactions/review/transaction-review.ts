import { Component, computed, inject, input, output, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import checks from '@phosphor-icons/core/regular/checks.svg';
import forward from '@phosphor-icons/core/regular/caret-right.svg';
import { skip } from 'rxjs';
import type { TransactionRecord } from '../../../../contract/transactions.ts';
import { pageParts } from '../../forms/page-parts';
import { TransactionsService } from '../../money/transactions-service';
import { events } from '../../core/events';
import { navigateTo } from '../../core/navigate';
import { LocalStorage } from '../../core/stored';
import { dialogHost } from '../../overlay/modal-dialog';
import { CurrentPage } from '../../page/current-page';
import { getSignOn } from '../../session/user-session';
import { counted } from '../../util/numbers';
import { afterPaint } from '../../util/when-quiet';

/** Shows how many new transactions have to be reviewed, and opens the review. */
@Component({
  selector: 'transaction-review',
  imports: [pageParts],
  template: `
    @if (count()) {
      <button class="qf-banner" type="button" (click)="ShowReviewExperience()">
        <qf-icon [src]="checks" />
        <span>{{ text() }}</span>
        <qf-icon [src]="forward" />
      </button>
    }
  `,
  styles: `
    :host:not(:has(.qf-banner)) {
      display: none;
    }
    .qf-banner {
      width: 100%;
      border: 0;
      font: inherit;
      font-weight: 580;
      text-align: left;
    }
    span {
      flex: 1;
    }
    qf-icon {
      width: 20px;
      height: 20px;
    }
  `,
})
export class TransactionReviewComp {
  /** The name of the page to return to. */
  readonly back_text = input('Back');
  readonly onTransactionConfirmed = output<TransactionRecord>();
  /** The member wants to see all of them in the list, which is the page around this component. */
  readonly onReviewChange = output<{ type: 'view_all_pending' }>();

  protected readonly checks = checks;
  protected readonly forward = forward;
  private readonly _service = inject(TransactionsService);
  private readonly _dialog = dialogHost();

  protected readonly count = signal(0);
  protected readonly text = computed(() => `${counted(this.count(), 'transaction')} to review`);

  constructor() {
    // What is already known is part of the first paint, so that the list doesn't move. A request waits until
    // afterwards.
    if (this._service.hasPendingReview) void this.GetTransactionData();
    else void afterPaint().then(() => this.GetTransactionData());
    this._service.updates.pipe(takeUntilDestroyed()).subscribe((update) => {
      if (update !== 'pending_review' && update !== 'pending_review_fetched') return;
      // If there were none at the last check, don't load them: the service would search for new ones.
      if (this._service.hasPendingReview) void this.GetTransactionData();
      else this.count.set(0);
    });
    // Somebody else may have reviewed some of them.
    inject(CurrentPage)
      .renewed.pipe(takeUntilDestroyed())
      .subscribe(() => void this.GetTransactionData());
    // The member may have turned reviews on or off on another device.
    toObservable(computed(() => getSignOn() && LocalStorage.get('tr_review_sett')?.requireMode === 'NONE'))
      .pipe(skip(1), takeUntilDestroyed())
      .subscribe(() => void this.GetTransactionData());
  }

  protected async GetTransactionData(): Promise<readonly TransactionRecord[]> {
    const transactions = (await this._service.GetTransactionToReview()) ?? [];
    this.count.set(transactions.length);
    return transactions;
  }

  protected async ShowReviewExperience(): Promise<void> {
    const [overlay, transactions] = await Promise.all([
      import('./review-ov').catch(() => null),
      this.GetTransactionData(),
      this._service.LoadCategories(),
      this._service.LoadAccounts(),
    ]);
    if (!overlay) return events.emit('$api:customFail');
    const back_text = this.back_text();
    const onConfirmed = (item: TransactionRecord): void => this.onTransactionConfirmed.emit(item);
    const result = await this._dialog.Ask(overlay.ReviewOv, { transactions, back_text, onConfirmed });
    if (result !== 'all') return;
    if (back_text === 'Transactions') this.onReviewChange.emit({ type: 'view_all_pending' });
    else navigateTo('/transactions?dateText=all-time&reviewed=false');
  }
}
