/*
 * Turns one account record into labelled text rows and shows them as a list that a button expands
 * or shortens. The function reportRows builds every row in a fixed order and drops the ones
 * without text. The component then holds back the rows marked with more until the member asks for
 * them. A new record rebuilds the rows, while a click on the button only filters them again.
 */
import { Component, computed, input, signal } from '@angular/core';
import type { TradelineRecord } from '../../../../contract/report.ts';
import { plainText } from '../../../shared/util/sanitize';
import { DateToText } from '../../../shared/util/dates';
import { numberToCurrency, toNumber } from '../../../shared/util/numbers';
import { limitName, limitOf, reportedPayment } from '../../../shared/money/account';

interface Row {
  label: string;
  value: string;
  /** Only visible when all details are shown. */
  more?: true;
}

/** Whole dollars, or "--" if the value isn't a number. */
function money(amount: unknown): string {
  const value = toNumber(amount);
  // Only NaN becomes "--". That is text too, so a row with an unreadable balance stays in the list
  // instead of being dropped as empty.
  return Number.isNaN(value) ? '--' : numberToCurrency(value, 0, '$');
}

/**
 * The data from the credit report, in the bureau's order. Empty rows are left out, unless being empty means something.
 */
export function reportRows(account: TradelineRecord): Row[] {
  const { termMonths, amountPastDue, highestBalance, consolidatedAccountRemarks: remarks } = account;
  // The payment and the limit are divided by 100 before they are shown, so 12500 becomes 125
  // dollars. The balance, the amount past due and the highest balance go to money() undivided.
  const payment = reportedPayment(account);
  // The template tracks rows by label, so each label must be unique, including the one that
  // limitName supplies.
  const rows: Row[] = [
    { label: 'Creditor Name', value: plainText(account.creditorSubInfoName ?? account.accountName) },
    { label: 'Original Creditor', value: plainText(account.originalCreditor ?? '') },
    { label: 'Opened', value: account.dateOpened },
    { label: 'Closed', value: account.dateClosed },
    {
      label: 'Info Last Updated By Creditor',
      value: DateToText(account.payStatusStartDate, { shortM: true }),
      more: true,
    },
    { label: 'Term', value: termMonths ? `${termMonths} months` : '', more: true },
    { label: 'Min. Monthly Payment', value: payment ? money(payment / 100) : '' },
    { label: 'Balance', value: money(account.balance) },
    { label: 'Amount Past Due', value: amountPastDue ? money(amountPastDue) : '' },
    { label: 'Past Due Since', value: DateToText(account.pastDueSince, { shortM: true }) },
    { label: limitName(account), value: limitOf(account) ? money(limitOf(account) / 100) : '', more: true },
    { label: 'Highest Balance', value: highestBalance ? money(highestBalance) : '', more: true },
    { label: 'Account Condition', value: account.openClosedSymbol === 'C' ? 'Closed' : 'Open', more: true },
    { label: 'Remarks', value: remarks.join('\n'), more: true },
    { label: 'Responsibility', value: account.responsibility ?? '--', more: true },
    { label: 'Account Number', value: account.accountNumber, more: true },
    { label: 'Creditor Info', value: account.creditorSubInfo.join('\n'), more: true },
  ];
  // An empty string drops the row. An amount past due of 0 becomes '' above and gets no row, but
  // the balance has no such check.
  return rows.filter(({ value }) => value);
}

@Component({
  selector: 'trd-report-details',
  template: `
    <h2>From Your Credit Report</h2>
    <dl class="qf-facts">
      @for (row of shown(); track row.label) {
        <div>
          <dt>{{ row.label }}</dt>
          <dd>{{ row.value }}</dd>
        </div>
      }
    </dl>
    <button class="qf-link" type="button" [attr.aria-expanded]="show_details()" (click)="ExpandToggle()">
      {{ show_details() ? 'Show less' : 'Show more' }}
    </button>
  `,
  styleUrl: 'facts.scss',
  host: { class: 'qf-card' },
})
export class TrdReportDetails {
  readonly tradeline = input.required<TradelineRecord>();

  protected readonly show_details = signal(false);
  private readonly _rows = computed(() => reportRows(this.tradeline()));
  /**
   * With an opening date and a term of 60 months, the short list has "Opened" but not "Term". The
   * expanded list has both, in the order of reportRows.
   */
  protected readonly shown = computed(() => this._rows().filter((row) => this.show_details() || !row.more));

  protected ExpandToggle(): void {
    this.show_details.update((shown) => !shown);
  }
}
