/*
 * Lists investment transactions in the order in which they arrive, folded to a few rows at first.
 * The loaded values feed the full list, and the visible part is derived from it and from one
 * signal that says whether the list is unfolded. The same signal and the length of the list choose
 * the links below the rows.
 */
import { Component, computed, signal } from '@angular/core';
import type { InvestmentTransaction } from '../../../../../../contract/transactions.ts';
import { pageParts } from '../../../../../shared/forms/page-parts';
import { amountOf, securityLine, titleOf } from '../../../../../shared/investments/activity';
import { activityIcon, activitySymbol } from '../../../../../shared/investments/activity-icon';
import { comesIn } from '../../../../../shared/transactions/row/row-texts';
import { formatDay, today } from '../../../../../shared/util/dates';
import { WidgetCard } from '../parts/widget-card';
import { WidgetBase } from '../widget-base';
import { SyncOffer } from '../parts/sync-offer';

/**
 * The number of rows while the list is folded. The template compares the length with the same
 * number, so "Show more" appears only if a row is hidden: 4 transactions get "View Details", 5 get
 * "Show more".
 */
const few = 4;

/** The latest transactions in the investment accounts. */
@Component({
  selector: 'recent-investment-transactions-widget',
  imports: [pageParts, SyncOffer, WidgetCard],
  template: `
    <widget-card [widget]="this">
      @for (transaction of shown(); track transaction.id) {
        <div class="qf-row">
          <span class="qf-tile" aria-hidden="true">
            @if (icon(transaction); as src) {
              <qf-icon [src]="src" />
            } @else {
              {{ symbol(transaction) }}
            }
          </span>
          <span class="qf-row-main">
            <span class="qf-name">{{ title(transaction) }}</span>
            <span class="qf-support qf-muted">{{ detail(transaction) }}</span>
          </span>
          <span class="qf-row-end">
            <span class="qf-money" [class.qf-good]="comesIn(transaction)">{{ amount(transaction) }}</span>
            <span class="qf-support qf-muted">{{ day(transaction) }}</span>
          </span>
        </div>
      } @empty {
        <sync-offer section="investment-activities">
          No investment activity found. Add or update your accounts to see your investment details.
        </sync-offer>
      }
      <div class="links">
        @if (all()) {
          <button class="qf-link" type="button" (click)="ViewMore()">Show less</button>
          <button class="qf-link" type="button" (click)="ViewAll()">View All</button>
        } @else if (transactions().length > few) {
          <button class="qf-link" type="button" (click)="ViewMore()">Show more</button>
        } @else if (transactions().length) {
          <button class="qf-link" type="button" (click)="ViewAll()">View Details</button>
        }
      </div>
    </widget-card>
  `,
  styles: `
    .qf-row {
      padding: 10px 0;
    }
    .qf-row::before {
      left: 52px;
      right: 0;
    }
    .qf-row-end > * {
      display: block;
    }
    .links {
      display: flex;
      justify-content: space-between;
      margin-top: 8px;
    }
  `,
})
export class RecentInvestmentTransactions extends WidgetBase<'#INVESTMENT_TRANSACTIONS'> {
  /**
   * A template can only reach members of its class, so the constant and the imported functions are
   * repeated as fields.
   */
  protected readonly few = few;
  protected readonly icon = activityIcon;
  protected readonly symbol = activitySymbol;
  protected readonly title = titleOf;
  protected readonly comesIn = comesIn;
  /**
   * An empty security line falls back to the description. This needs `||`, because `??` would keep
   * the empty text.
   */
  protected readonly detail = (transaction: InvestmentTransaction): string =>
    securityLine(transaction) || transaction.description;
  protected readonly day = ({ transactionDatetime }: InvestmentTransaction): string =>
    formatDay(transactionDatetime, today());
  protected readonly amount = amountOf;

  protected readonly all = signal(false);
  /**
   * Falls back to an empty list while there are no values, so the code below can slice and count
   * without a null check.
   */
  protected readonly transactions = computed(() => this.values()?.transactions ?? []);
  /**
   * An end of undefined makes slice run to the end of the list. Of 6 transactions, the first 4 are
   * shown while folded and all 6 once unfolded.
   */
  protected readonly shown = computed(() => this.transactions().slice(0, this.all() ? undefined : few));

  /**
   * Serves both "Show more" and "Show less", as it flips the signal instead of setting it.
   */
  protected ViewMore(): void {
    this.all.update((all) => !all);
    // The card's height has changed, so the cards below have to move.
    this.event.emit({ type: 'content' });
  }

  /**
   * Offered when nothing is left to unfold: either the list is open already, or it has no more
   * than 4 rows.
   */
  protected ViewAll(): void {
    this._Open('investments');
  }
}
