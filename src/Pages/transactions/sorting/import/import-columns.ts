/*
 * Shows a dropdown for each column of the file, the other settings for reading it, and a sample of
 * the result. Each change goes to ImportFlow, which sends the file again and replaces its answer.
 * The columns and the sample are computed from that answer, so they follow without any state in
 * this component.
 */
import { Component, computed, inject } from '@angular/core';
import type { ImportField } from '../../../../../contract/import.ts';
import { pageParts } from '../../../../shared/forms/page-parts';
import { ImportFlow } from './import-flow';
import { fields, ignore } from './import-rules';
import { ImportTable } from './import-table';

const most_rows = 5;

/** Asks what each column of the file contains. */
@Component({
  selector: 'import-columns',
  imports: [ImportTable, pageParts],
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
      @if (flow.answer()?.asks_direction) {
        <radio-group
          question="What are the positive amounts?"
          [answers]="directions"
          [value]="flow.positive_amounts()"
          (valueChange)="flow.SetPositiveAmounts($event)"
        />
      }
    </section>
    <section class="qf-card" [attr.aria-busy]="flow.loading()">
      <h2>See How Your Transactions Will Be Shown</h2>
      <p class="qf-support qf-muted">
        Based on the above matching, please find below some examples of how your data will be imported.
      </p>
      <import-table [class.waits]="flow.loading()" [rows]="rows()" />
    </section>
  `,
  styleUrl: 'import-steps.scss',
})
export class ImportColumns {
  protected readonly flow = inject(ImportFlow);
  protected readonly ignore = ignore;
  /**
   * Labels and values belong together by position, so both must list the fields in the same order
   * and end with the ignored choice. Position 0 is "Date" and transactionDate; position 10 is
   * "Ignore" and the empty value.
   */
  protected readonly labels = [...Object.values(fields), ignore];
  protected readonly values = [...Object.keys(fields), ''];

  /**
   * Without "as const", the pairs would widen to arrays of strings and lose the exact values that
   * SetPositiveAmounts takes.
   */
  protected readonly directions = [
    ['spending', 'Spending'],
    ['income', 'Income'],
  ] as const;

  /**
   * Joins the headers with the choices by column key. A header "Posted" under key 0, with
   * transactionDate chosen for 0, gives { key: '0', header: 'Posted', field: 'transactionDate' }.
   * A column without a choice gets the empty field, which selects "Ignore".
   */
  protected readonly columns = computed(() => {
    const chosen = this.flow.columns();
    const headers = Object.entries(this.flow.answer()?.rawFileHeaders ?? {});
    return headers.map(([key, header]) => ({ key, header, field: chosen[key] ?? '' }));
  });
  protected readonly rows = computed(() => this.flow.answer()?.sample.slice(0, most_rows) ?? []);

  /**
   * The cast holds because the dropdown's values are the keys of fields and the empty one. Nothing
   * waits for the promise here: the flow puts a failed request into its own error signal.
   */
  protected SetField(column: string, field: string): void {
    void this.flow.SetColumn(column, field as ImportField | '');
  }
}
