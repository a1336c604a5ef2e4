/*
 * Lays out the fields of an investment activity on a form that the parent owns. The template walks
 * through `fields` in their order: a key missing from `editable` becomes a label with text from
 * `textOf`, and the others get a control bound to the parent's form, so typing changes the
 * parent's data directly. The kind affects the labels, not which fields appear. Keys without a
 * control of their own fall through to the number field.
 */
import { booleanAttribute, Component, computed, inject, input } from '@angular/core';
import type { FieldTree } from '@angular/forms/signals';
import type { ActivityKind } from '../../../contract/holdings.ts';
import { pageParts } from '../forms/page-parts';
import { TransactionsService } from '../money/transactions-service';
import { formatDay, today } from '../util/dates';
import { cents, formatMoney } from '../util/money';
import { formatNumber } from '../util/numbers';
import { type ActivityField, type ActivityInput, priceTexts } from './activity';
import { InvestmentAccount } from './investment-account';
import { SymbolField } from './symbol-field';

/**
 * Tells counts of shares from dollars among the numeric fields. It is also true for keys such as
 * `ticker`, so text fields must be handled before it is asked, as the template and `textOf` do.
 */
const is_shares = (key: ActivityField): boolean => key !== 'amount' && key !== 'unitPrice';

/** The fields for one kind of activity. Those that can't be changed are shown as text. */
@Component({
  selector: 'activity-fields',
  imports: [InvestmentAccount, pageParts, SymbolField],
  template: `
    @for (key of fields(); track key) {
      @if (!editable().includes(key)) {
        <div class="fixed">
          <span class="qf-muted">{{ labels()[key] }}</span>
          <span class="qf-money">{{ textOf(key) }}</span>
        </div>
      } @else {
        @switch (key) {
          @case ('accountId') {
            <investment-account [formField]="form().accountId" />
          }
          @case ('ticker') {
            <symbol-field [formField]="form().ticker" />
          }
          @case ('transactionDatetime') {
            <qf-text-field label="Date" type="date" [max]="last_day" [formField]="form().transactionDatetime" />
          }
          @case ('description') {
            <qf-text-field label="Description" maxlength="200" [formField]="form().description" />
          }
          @default {
            <qf-number-field
              [look]="is_shares(key) ? 'plain' : 'dollarPos'"
              [placeholder]="is_shares(key) ? '0' : '$0.00'"
              [options]="{ decimalPlaces: key === 'amount' ? 2 : 4 }"
              [problem]="
                mark_missing() && value()[key] === null && key !== 'unitPrice' ? 'Please input missing details.' : ''
              "
              [formField]="form()[key]"
              >{{ labels()[key] }}</qf-number-field
            >
          }
        }
      }
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 16px;
    }
    .fixed {
      display: flex;
      justify-content: space-between;
      gap: 12px;
    }
  `,
})
export class ActivityFieldsForm {
  readonly form = input.required<FieldTree<ActivityInput>>();
  /**
   * Null stands for an activity of no known kind. The labels then fall back to "Amount" and "Price
   * per Share".
   */
  readonly kind = input.required<ActivityKind | null>();
  readonly fields = input.required<readonly ActivityField[]>();
  /**
   * Has an effect just for keys that are in `fields` too.
   */
  readonly editable = input.required<readonly ActivityField[]>();
  /** Marks what the bank hasn't told us. */
  readonly mark_missing = input(false, { alias: 'mark-missing', transform: booleanAttribute });

  /**
   * Read once, when the component is created, as the latest day that the date field offers.
   */
  protected readonly last_day = today();
  /**
   * Templates can reach members of the class but not functions of the module.
   */
  protected readonly is_shares = is_shares;
  private readonly _service = inject(TransactionsService);

  /**
   * The first call reads the input, the second the state of the whole form, and `value` its
   * current data. Everything computed from it follows each keystroke that reaches the form.
   */
  protected readonly value = computed(() => this.form()().value());
  protected readonly labels = computed((): Record<ActivityField, string> => ({
    accountId: 'Account',
    ticker: 'Symbol',
    amount: this.kind() === 'Dividend' ? 'Total Dividend' : 'Amount',
    unitQuantity: 'Shares',
    unitPrice: priceTexts(this.kind()).label,
    sharesBefore: 'Shares Before',
    sharesAfter: 'Shares After',
    transactionDatetime: 'Date',
    description: 'Description',
  }));

  protected SetDateInput(day: string): void {
    this.form().transactionDatetime().value.set(day);
  }

  /**
   * The order of the checks matters: account and date are strings as well, so they must be
   * formatted before the general case for strings returns them raw.
   */
  protected textOf(key: ActivityField): string {
    const value = this.value()[key];
    // Zero isn't empty here. An amount of 0 is formatted as money, while null and '' give a dash.
    if (value === null || value === '') return '—';
    if (key === 'accountId') return this._service.GetAccountName(String(value)) || '—';
    if (key === 'transactionDatetime') return formatDay(String(value), '');
    if (typeof value === 'string') return value;
    // Numbers alone get this far. A `unitQuantity` of 2.5 is formatted as a number with the
    // precision 4, whereas a `unitPrice` of 2.5 is taken as dollars and formatted as money.
    return is_shares(key) ? formatNumber(value, 4) : formatMoney(cents(value));
  }
}
