import { Component } from '@angular/core';
import type { TransactionRecord } from '../../../../../../contract/transactions.ts';
import { formatDay } from '../../../../../shared/util/dates';
import { formatMoney } from '../../../../../shared/util/money';
import { cents } from '../parts/cents';
import { WidgetCard } from '../parts/widget-card';
import { WidgetBase } from '../widget-base';

/** The member's newest transactions, as their page has them. */
@Component({
  selector: 'recent-transactions',
  imports: [WidgetCard],
  template: `
    <widget-card [widget]="$any(this)">
      @for (one of values()?.transactions; track one.id) {
        <div class="row">
          <span class="qf-row-main">
            <span class="qf-name">{{ one.userDisplayMerchantName }}</span>
            <span class="qf-support qf-muted">{{ day(one) }} · {{ one.userCategoryName }}</span>
          </span>
          <span class="qf-money" [class.qf-good]="one.income">{{ amount(one) }}</span>
        </div>
      } @empty {
        <p class="qf-muted">No transactions yet.</p>
      }
      @if (values()?.transactions?.length) {
        <button class="qf-link" type="button" (click)="_Open('transactions')">Show all</button>
      }
    </widget-card>
  `,
  styles: `
    .row {
      display: flex;
      align-items: center;
      gap: 12px;
      min-height: 60px;
      border-bottom: 1px solid var(--qf-line);
    }
    .qf-link {
      margin-top: 12px;
    }
  `,
})
export class RecentTransactions extends WidgetBase<'#RECENT_TRANSACTIONS'> {
  protected readonly day = ({ transactionDatetime }: TransactionRecord): string =>
    formatDay(transactionDatetime, new Date().toISOString());
  protected readonly amount = ({ amount, income }: TransactionRecord): string =>
    `${income ? '+' : ''}${formatMoney(cents(amount))}`;
}
