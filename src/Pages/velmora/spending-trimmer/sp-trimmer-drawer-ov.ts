import { Component, computed, linkedSignal, untracked } from '@angular/core';
import type { SpendingEntry, SpendingPeriod } from '../../../../contract/spending-trimmer.ts';
import type { TransactionRecord } from '../../../../contract/transactions.ts';
import { API } from '../../../shared/api/api';
import { accepted } from '../../../shared/data/data-module';
import { OverlayContent } from '../../../shared/overlay/overlay-content';
import { DateToText } from '../../../shared/util/dates';
import { formatTotal } from '../../../shared/util/money';
import { FigureTransactions } from '../reports/figure-transactions';

interface DrawerData {
  /** The entry as the page has it now. It always has the same id. */
  item: () => SpendingEntry;
  period: SpendingPeriod;
  /** Renews the page after a transaction was changed. */
  renew: () => Promise<unknown>;
}

/** The spending on one category or merchant in the last months, with the transactions of each month. */
@Component({
  selector: 'sp-trimmer-drawer-ov',
  imports: [FigureTransactions],
  templateUrl: 'sp-trimmer-drawer-ov.html',
  styleUrl: 'sp-trimmer-drawer-ov.scss',
})
export class SpTrimmerDrawerOv extends OverlayContent<DrawerData> {
  protected readonly current_end_date = computed(() => DateToText(this.data().period.currentEndDate));
  protected readonly second_subtitle = computed(() => {
    const { period } = this.data();
    const item = this.data().item();
    const change = Math.abs(item.changeAmount);
    if (!Math.round(change / 100)) return `As much as in ${period.previousDateWithOutCurrentYear}`;
    return `${formatTotal(change)} ${item.changeAmount > 0 ? 'more' : 'less'} than in ${period.previousDateWithOutCurrentYear}`;
  });
  /**
   * In some months, refunds exceeded the spending. These months are marked with a "+", unless all of them are like
   * that.
   */
  protected readonly has_single_negative_spend = computed(() => {
    const { months } = this.data().item();
    return months.some(({ amount }) => amount < 0) && months.some(({ amount }) => amount >= 0);
  });
  protected readonly spendings = computed(() => {
    const { months } = this.data().item();
    const most = Math.max(...months.map(({ amount }) => Math.abs(amount)), 1);
    return months.map(({ date, amount }) => ({
      value: date,
      title: new Date(date).toLocaleDateString('en-US', { month: 'short', timeZone: 'UTC' }),
      amount,
      amountAbs: formatTotal(Math.abs(amount)),
      progress: (Math.abs(amount) / most) * 100,
    }));
  });
  protected readonly selected = linkedSignal(() => this.data().period.currentStartDate);
  protected readonly load = computed(() => {
    const { item, period } = this.data();
    const { kind, id } = untracked(item);
    const data = { displayDate: period.displayDate, kind, id, month: this.selected() };
    return async (): Promise<TransactionRecord[]> =>
      accepted(await API.fetchV3({ method: 'POST', action: 'spending-trimmer/transactions', data, events: false }))
        .transactions;
  });
}
