import { Component, computed, inject } from '@angular/core';
import type { ImportField } from '../../../../../contract/import.ts';
import { DropDown } from '../../../../shared/forms/dropdown/dropdown';
import { FieldMessage } from '../../../../shared/forms/field-message';
import { RadioGroup } from '../../../../shared/forms/toggles/radio-group';
import { Toggle } from '../../../../shared/forms/toggles/toggle';
import { ImportFlow } from './import-flow';
import { dateParsed, dateRaw, fields, ignore, importAmount } from './import-rules';

const most_rows = 5;

/** Asks what each column of the file contains. */
@Component({
  selector: 'import-columns',
  imports: [DropDown, FieldMessage, RadioGroup, Toggle],
  template: `
    <section class="qf-card">
      <h2>Let's Match Your Columns</h2>
      @if (flow.fieldMapBullets().length) {
        <div role="alert">
          @for (text of flow.fieldMapBullets(); track text) {
            <field-message [text]="text" />
          }
        </div>
      }
      @for (column of columns(); track column.key) {
        <div class="row">
          <span [id]="'import-column-' + column.key">{{ column.header }}</span>
          <ng-dropdown
            usemap
            [labelledby]="'import-column-' + column.key"
            [placeholder]="ignore"
            [items]="labels"
            [itemsMap]="values"
            [value]="column.field"
            (valueChange)="SetField(column.key, $event)"
          />
        </div>
      }
      <div class="row">
        <span id="import-date-format">Date format</span>
        <ng-dropdown
          labelledby="import-date-format"
          [items]="flow.answer()?.dateFormatOptions ?? []"
          [value]="flow.dateFormat()"
          (valueChange)="flow.SetDateFormat($event)"
        />
      </div>
      <ng-toggle
        label="The first row has the names of the columns"
        [checked]="flow.has_headers()"
        (checkedChange)="flow.SetHeaders($event)"
      />
      @if (flow.answer()?.unsigned) {
        <radio-group
          question="What are the amounts in this file?"
          [answers]="directions"
          [selected]="flow.unsigned_amounts()"
          (selectedChange)="flow.SetUnsignedAmounts($event)"
        />
      }
    </section>
    <section class="qf-card" [attr.aria-busy]="flow.loading()">
      <h2>See How Your Transactions Will Be Shown</h2>
      <p class="qf-support qf-muted">
        Based on the above matching, please find below some examples of how your data will be imported.
      </p>
      <table [class.waits]="flow.loading()">
        <thead>
          <tr>
            <th>Date</th>
            <th>Merchant</th>
            <th class="amount">Amount</th>
          </tr>
        </thead>
        <tbody>
          @for (row of rows(); track $index) {
            <tr>
              <td>
                {{ dateParsed(row) }}
                <span class="qf-caption qf-muted">(on your file it is {{ dateRaw(row) }})</span>
              </td>
              <td>{{ row.userDisplayMerchantName }}</td>
              <td class="amount qf-money">{{ importAmount(row) }}</td>
            </tr>
          } @empty {
            <tr>
              <td colspan="3" class="qf-muted">These columns don't give any transactions.</td>
            </tr>
          }
        </tbody>
      </table>
    </section>
  `,
  styleUrl: 'import-steps.scss',
})
export class ImportColumns {
  protected readonly flow = inject(ImportFlow);
  protected readonly dateParsed = dateParsed;
  protected readonly dateRaw = dateRaw;
  protected readonly importAmount = importAmount;
  protected readonly ignore = ignore;
  protected readonly labels = [...Object.values(fields), ignore];
  protected readonly values = [...Object.keys(fields), ''];

  protected readonly directions = [
    ['spending', 'Spending'],
    ['income', 'Income'],
  ] as const;

  protected readonly columns = computed(() => {
    const chosen = this.flow.columns();
    const headers = Object.entries(this.flow.answer()?.rawFileHeaders ?? {});
    return headers.map(([key, header]) => ({ key, header, field: chosen[key] ?? '' }));
  });
  protected readonly rows = computed(() => this.flow.answer()?.sample.slice(0, most_rows) ?? []);

  protected SetField(column: string, field: string): void {
    void this.flow.SetColumn(column, field as ImportField | '');
  }
}
