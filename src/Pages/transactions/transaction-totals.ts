/*
 * Turns a summary into named totals and shows them as a description list. The list is computed
 * from the input, so a new summary rebuilds it, and null leaves it empty.
 */
import { Component, computed, input } from '@angular/core';
import type { TransactionSummary } from '../../../contract/transactions.ts';
import { cents, formatTotal } from '../../shared/util/money';

/** The totals of all transactions that match the filter, in whole dollars. What is planned is shown separately. */
@Component({
  selector: 'transaction-totals',
  template: `
    <dl>
      @for (total of totals(); track total.name) {
        <div>
          <dt class="qf-support qf-muted">{{ total.name }}</dt>
          <dd [class.qf-good]="total.good">{{ total.text }}</dd>
          @if (total.upcoming) {
            <dd class="qf-support qf-muted">{{ total.upcoming }} upcoming</dd>
          }
        </div>
      }
    </dl>
  `,
  styles: `
    :host {
      flex: 1;
      min-width: min(100%, 20rem);
    }
    dl {
      display: flex;
      flex-wrap: wrap;
      gap: 6px 20px;
      min-height: 48px;
      margin: 0;
      padding: 0 4px;
    }
    dd {
      margin: 0;
    }
    dd:not(.qf-support) {
      font-size: 1.125rem;
      font-weight: 600;
      font-stretch: 88%;
      line-height: 1.3;
      white-space: nowrap;
    }
    @media (width >= 600px) {
      dd:not(.qf-support) {
        font-size: 1.25rem;
      }
    }
  `,
})
export class TransactionTotals {
  readonly summary = input.required<TransactionSummary | null>();

  protected readonly totals = computed(() => {
    const summary = this.summary();
    if (!summary) return [];
    // Rounding down comes before the subtraction, so that the net agrees with the figures beside
    // it. Income of 100.2 and expenses of 40.9 become 100 and 40, with a net of 60 and not 59.3.
    // Missing savings count as 0, because they would otherwise turn the net into NaN.
    const [income, expenses, savings] = [summary.totalIncome, summary.totalExpenses, summary.totalSavings || 0].map(
      Math.floor,
    ) as [number, number, number];
    const text = (dollars: number): string => formatTotal(cents(dollars));
    // Zero gives an empty text, for which the template leaves out the upcoming line.
    const planned = (dollars: number): string => (dollars ? text(Math.floor(dollars)) : '');
    const { upcoming } = summary;
    // The template tracks entries by name, so names must stay unique. The plus sign and the
    // highlight go by the rounded income: 0.7 becomes 0 and gets neither.
    return [
      {
        name: 'Income',
        text: (income > 0 ? '+' : '') + text(income),
        good: income > 0,
        upcoming: planned(upcoming.income),
      },
      { name: 'Expenses', text: text(expenses), upcoming: planned(upcoming.expenses) },
      { name: 'Savings', text: text(savings), upcoming: planned(upcoming.savings) },
      { name: 'Net', text: text(income - expenses - savings) },
    ];
  });
}
