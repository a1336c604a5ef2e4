import { Component, computed, inject, input, output } from '@angular/core';
import type { ActivityFields, ActivityKind } from '../../../contract/holdings.ts';
import { TransactionsService } from '../money/transactions-service';
import { DayInput } from '../forms/day-input';
import { FieldMessage } from '../forms/field-message';
import { NumberField } from '../forms/number/number-field';
import { formatDay, today } from '../util/dates';
import { cents, formatMoney } from '../util/money';
import { formatNumber } from '../util/numbers';
import { uniqid } from '../util/uniqid';
import { type ActivityErrors, type ActivityField, fieldsOf, priceTexts } from './activity';
import { InvestmentAccount } from './investment-account';
import { type ChosenSecurity, SymbolField } from './symbol-field';

type NumberKey = 'amount' | 'unitQuantity' | 'unitPrice' | 'sharesBefore' | 'sharesAfter';
const is_shares = (key: ActivityField): boolean => key !== 'amount' && key !== 'unitPrice';

/** The fields for one kind of activity. Those that can't be changed are shown as text. */
@Component({
  selector: 'activity-fields',
  imports: [DayInput, FieldMessage, InvestmentAccount, NumberField, SymbolField],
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
            <investment-account
              [value]="value().accountId"
              [problem]="errors().accountId"
              (valueChange)="changed.emit({ accountId: $event })"
            />
          }
          @case ('ticker') {
            <symbol-field [value]="value().ticker" [problem]="errors().ticker" (valueChange)="SetSymbol($event)" />
          }
          @case ('transactionDatetime') {
            <div>
              <label class="qf-label" [for]="id + '-date'">Date</label>
              <div class="qf-field" [class.bad]="errors().transactionDatetime">
                <input
                  type="date"
                  [id]="id + '-date'"
                  [max]="last_day"
                  [day]="value().transactionDatetime.slice(0, 10)"
                  (dayChange)="SetDateInput($event ?? '')"
                />
              </div>
              @if (errors().transactionDatetime; as text) {
                <field-message [text]="text" />
              }
            </div>
          }
          @case ('description') {
            <div>
              <label class="qf-label" [for]="id + '-description'">Description</label>
              <div class="qf-field">
                <input
                  #text
                  type="text"
                  maxlength="200"
                  [id]="id + '-description'"
                  [value]="value().description"
                  (input)="changed.emit({ description: text.value })"
                />
              </div>
            </div>
          }
          @default {
            <qf-number-field
              [look]="is_shares(key) ? 'plain' : 'dollarPos'"
              [placeholder]="is_shares(key) ? '0' : '$0.00'"
              [options]="{ decimalPlaces: key === 'amount' ? 2 : 4 }"
              [max]="999_999_999"
              [value]="$any(value()[key]) || null"
              [problem]="errors()[key]"
              (valueChange)="SetNumber($event, $any(key))"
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
    input[type='date'] {
      color-scheme: inherit;
    }
  `,
})
export class ActivityFieldsForm {
  readonly value = input.required<ActivityFields>();
  readonly kind = input.required<ActivityKind | null>();
  readonly editable = input.required<readonly ActivityField[]>();
  readonly errors = input<ActivityErrors>({});
  /** Emits the changed fields. A new symbol also brings the name of its security, if that is known. */
  readonly changed = output<Partial<ActivityFields>>();

  protected readonly id = uniqid('activity-');
  protected readonly last_day = today();
  protected readonly is_shares = is_shares;
  private readonly _service = inject(TransactionsService);

  protected readonly fields = computed(() => fieldsOf(this.kind(), this.value()));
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

  protected textOf(key: ActivityField): string {
    const value = this.value()[key];
    if (value === null || value === '') return '—';
    if (key === 'accountId') return this._service.GetAccountName(String(value)) || '—';
    if (key === 'transactionDatetime') return formatDay(String(value), '');
    if (typeof value === 'string') return value;
    return is_shares(key) ? formatNumber(value, 4) : formatMoney(cents(value));
  }

  protected SetNumber(value: number | null, key: NumberKey): void {
    this.changed.emit({ [key]: value });
  }

  protected SetSymbol({ ticker }: ChosenSecurity): void {
    this.changed.emit({ ticker });
  }

  /** The member only chooses a day, so the time is always the end of that day. */
  protected SetDateInput(day: string): void {
    this.changed.emit({ transactionDatetime: day && `${day}T23:59:59` });
  }
}
