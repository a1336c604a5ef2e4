import { Component, computed, input, signal } from '@angular/core';
import type { TransactionRecord } from '../../../../contract/transactions.ts';
import { addressKind } from '../../../shared/core/address-kind';
import { navigateTo } from '../../../shared/core/navigate';
import { ngImg } from '../../../shared/directives/images';
import { DateToText } from '../../../shared/util/dates';
import { formatMoney } from '../../../shared/util/money';

const show_more_limit = 5;

/** The newest transactions of an account. */
@Component({
  selector: 'recent-transaction',
  imports: [ngImg],
  templateUrl: 'trd-recent-transaction.html',
  styleUrl: 'trd-recent-transaction.scss',
  host: { class: 'qf-card qf-rows' },
})
export class TrdRecentTransaction {
  readonly transactions = input.required<TransactionRecord[]>();

  protected readonly is_more = signal(false);
  protected readonly can_expand = computed(() => this.transactions().length > show_more_limit);
  protected readonly rows = computed(() =>
    this.transactions()
      .slice(0, this.is_more() ? undefined : show_more_limit)
      .map((one) => {
        const comes = one.localIncomeFlag ?? one.income;
        const name = one.userDisplayMerchantName || one.qfDisplayMerchantName;
        return {
          id: one.id,
          name,
          logo: one.merchantLogo,
          letter: name[0],
          comes,
          amount: (comes ? '+' : '') + formatMoney(Math.round(one.amount * 100)),
          details: [
            DateToText(one.transactionDatetime, { shortM: true, noCurrentYear: true }),
            one.userSubcategoryId === one.userCategoryId ? one.userCategoryName : one.userSubcategoryName,
            one.status === 'pending' ? 'Pending' : '',
          ]
            .filter(Boolean)
            .join(' • '),
        };
      }),
  );
  protected readonly all_address = addressKind('/transactions') === 'page' ? '/transactions' : null;

  protected ShowMore(): void {
    this.is_more.update((more) => !more);
  }

  protected ViewAll(): void {
    if (this.all_address) navigateTo(this.all_address);
  }
}
