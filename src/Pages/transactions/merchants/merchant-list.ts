/*
 * Loads the merchants that match a search and shows them in cards, one card per day or a single
 * one when sorted by amount. A change of the search input triggers Load, whose answer goes into a
 * private signal from which the groups are computed. A click on a row only emits the merchant's
 * name, and the parent decides what to do with it.
 */
import { Component, computed, effect, input, output, signal, untracked } from '@angular/core';
import type { MerchantEntry, TransactionSearch } from '../../../../contract/transactions.ts';
import { API } from '../../../shared/api/api';
import { accepted } from '../../../shared/data/data-module';
import { dayText } from '../../../shared/transactions/row/row-texts';
import { TransactionMerchantItemComp } from '../../../shared/transactions/merchants/transaction-merchant-item';

/**
 * The search results grouped by merchant. Unless they are sorted by amount, each merchant is listed under the day of its
 * newest transaction.
 */
@Component({
  selector: 'merchant-list',
  imports: [TransactionMerchantItemComp],
  template: `
    @for (day of days(); track day.day) {
      @if (day.day) {
        <h2 class="qf-day">{{ dayText(day.day) }}</h2>
      }
      <div class="qf-card qf-rows">
        @for (item of day.merchants; track $index) {
          <button class="qf-row" type="button" (click)="merchant.emit(item.userDisplayMerchantName)">
            <transaction-merchant-item [item]="item" />
          </button>
        }
      </div>
    }
    @if (failed()) {
      <p role="alert">
        The merchants couldn't be loaded.
        <button class="qf-link" type="button" (click)="Load()">Retry</button>
      </p>
    }
  `,
  styles: `
    :host {
      display: block;
      min-height: 50vh;
    }
    .qf-row {
      border: 0;
      background: none;
      color: inherit;
      font: inherit;
    }
    .qf-row:focus-visible {
      outline-offset: -3px;
    }
    p {
      text-align: center;
    }
  `,
  host: { '[attr.aria-busy]': 'loading()' },
})
export class MerchantList {
  readonly search = input.required<TransactionSearch>();
  /** The member wants to see the merchant's transactions. */
  readonly merchant = output<string>();

  protected readonly dayText = dayText;
  protected readonly loading = signal(false);
  protected readonly failed = signal(false);
  private readonly _merchants = signal<MerchantEntry[]>([]);
  /**
   * Merges only neighbours, so the grouping relies on the order in which the entries arrive. Days
   * A, A, B give two groups; A, B, A would give three, two of them with the same track key.
   */
  protected readonly days = computed(() => {
    const days: { day: string; merchants: MerchantEntry[] }[] = [];
    // With this sorting every day is the empty string, so all merchants fall into one group and
    // the template leaves out its heading.
    const by_amount = this.search().sort?.startsWith('amount');
    for (const merchant of this._merchants()) {
      const day = by_amount ? '' : merchant.transactionDatetime.slice(0, 10);
      const last = days.at(-1);
      if (last?.day === day) last.merchants.push(merchant);
      else days.push({ day, merchants: [merchant] });
    }
    return days;
  });

  constructor() {
    effect(() => {
      this.search();
      // Load reads and writes signals. Untracked, they don't become dependencies, so only a new
      // search runs the effect again.
      untracked(() => void this.Load());
    });
  }

  async Load(): Promise<void> {
    const data = this.search();
    this.loading.set(true);
    this.failed.set(false);
    // Any failure becomes null, which is told apart from an answer below.
    const answer = await API.fetchV3({ method: 'POST', action: 'budgetingsearch/merchants', data, events: false })
      .then(accepted)
      .catch(() => null);
    // The filter has changed in the meantime.
    if (data !== this.search()) return;
    // These lines run only for the newest search. An outdated answer returns before them, so it
    // can't end the loading state of the request that replaced it.
    this.loading.set(false);
    this.failed.set(!answer);
    // A failure also empties the list, so old merchants don't stay above the error message.
    this._merchants.set(answer?.merchants ?? []);
  }
}
