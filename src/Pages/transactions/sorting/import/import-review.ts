/*
 * Shows the service's latest answer before the final import: the counts, unreadable lines, gaps in
 * balances, duplicates and the resulting rows. The choices about duplicates go to ImportFlow,
 * which asks the service again and replaces the answer, so the whole page follows from that one
 * signal. The component itself only keeps how much of each list is open. The import is started by
 * the flow's Next, not from here.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { pageParts } from '../../../../shared/forms/page-parts';
import { formatDay, today } from '../../../../shared/util/dates';
import { counted, formatNumber } from '../../../../shared/util/numbers';
import { ImportFlow } from './import-flow';
import { dateParsed, importAmount } from './import-rules';
import { ImportTable } from './import-table';

/**
 * Errors beyond this number wait behind "Show more": 6 errors give 5 lines and the button, while 5
 * give no button.
 */
const few_errors = 5;
/**
 * The first number of rows, and the unit by which the list grows.
 */
const page = 10;

/** Lists what will be imported and what will be left out. */
@Component({
  selector: 'import-review',
  imports: [ImportTable, pageParts],
  template: `
    @if (flow.answer(); as answer) {
      <section class="qf-card">
        <h2>
          We were able to successfully match {{ formatNumber(answer.wouldBeImported) }} of the
          {{ counted(answer.dataRowCount, 'transaction') }} included in your file.
        </h2>
        <p class="qf-muted">Please see details below. Click the back button to re-import the file.</p>
        @if (answer.errors.length) {
          <ul class="qf-support">
            @for (error of all_errors() ? answer.errors : answer.errors.slice(0, few_errors); track error.line) {
              <li>
                <b>Line {{ error.line }}</b> {{ error.message }}
              </li>
            }
          </ul>
          @if (answer.errors.length > few_errors && !all_errors()) {
            <button class="qf-link" type="button" (click)="all_errors.set(true)">Show more</button>
          }
        }
      </section>
      @for (gap of answer.gaps; track gap.accountId) {
        <p class="qf-banner warn">
          Between {{ dayOf(gap.from) }} and {{ dayOf(gap.to) }}, the balance of {{ nameOf(gap.accountId) }} changed, but
          your files don’t say why. If your bank still has these days, import them, too. Or is this file from another
          account?
        </p>
      }
      @if (answer.existingMatches.length) {
        <section class="qf-card">
          <h2 id="import-existing">
            {{ answer.existingMatches.length }}
            {{ answer.existingMatches.length === 1 ? 'line matches' : 'lines match' }} data that you have already
            uploaded.
          </h2>
          <ng-dropdown
            labelledby="import-existing"
            [items]="choices"
            [value]="flow.existingDuplicatesBypass() ? choices[0] : choices[1]"
            (valueChange)="flow.SetExistingDuplicateBypass($event === choices[0])"
          />
          @if (show_lines()) {
            <p class="lines qf-support qf-muted">Matching lines: {{ answer.existingMatches.join(', ') }}</p>
          } @else {
            <button class="details qf-link" type="button" (click)="show_lines.set(true)">Show details</button>
          }
        </section>
      }
      @for (group of answer.internalDuplicates; track group.lines[0]) {
        @let line = group.lines[0] ?? 0;
        @let skip = flow.internalDuplicatesBypass()[line];
        <section class="qf-card">
          <h2 [id]="'import-double-' + line">
            Lines {{ group.lines.join(', ') }} are the same: {{ group.userDisplayMerchantName }},
            {{ dateParsed(group) }}, {{ importAmount(group) }}
          </h2>
          <ng-dropdown
            placeholder="Select"
            [labelledby]="'import-double-' + line"
            [items]="double_choices"
            [value]="skip === undefined ? null : double_choices[skip ? 0 : 1]"
            (valueChange)="flow.SetInternalDuplicateBypass(line, $event === double_choices[0])"
          />
        </section>
      }
      @if (answer.transactions.length) {
        <section class="qf-card">
          <import-table [rows]="rows()" />
          @if (answer.transactions.length > shown()) {
            <button class="qf-link" type="button" (click)="shown.set(shown() + 5 * page)">Show more</button>
          }
        </section>
      }
    }
  `,
  styleUrl: 'import-steps.scss',
})
export class ImportReview {
  protected readonly flow = inject(ImportFlow);
  /**
   * These functions and constants become members because the template can't reach what the module
   * imports or declares.
   */
  protected readonly dateParsed = dateParsed;
  protected readonly importAmount = importAmount;
  protected readonly few_errors = few_errors;
  protected readonly page = page;
  /**
   * The order carries the meaning: the template turns the first text into true, to skip the lines,
   * and the second into false. Swapping them would reverse what is sent.
   */
  protected readonly choices = ['Leave them out', 'Import them again'];
  /**
   * The first text stands for true here, too. While a group is undecided the value is null, so the
   * placeholder shows instead of a default, and the member has to choose.
   */
  protected readonly double_choices = ['Import one of them', 'Import all of them'];
  protected readonly counted = counted;
  protected readonly formatNumber = formatNumber;

  /**
   * Today's date is passed along as the reference for formatting and is read anew on each call.
   */
  protected dayOf(day: string): string {
    return formatDay(day, today());
  }

  /**
   * The gap carries just an account id. If the flow's accounts don't include it, the sentence in
   * the banner still reads well with "this account".
   */
  protected nameOf(account: string): string {
    return this.flow.accounts().find(({ id }) => id === account)?.name ?? 'this account';
  }

  /**
   * Nothing here sets this back to false, so the list stays open until the component is created
   * again, even if a new answer arrives.
   */
  protected readonly all_errors = signal(false);
  protected readonly show_lines = signal(false);
  /**
   * Each press adds 5 * page rows, so the list goes from 10 to 60 to 110. The button disappears as
   * soon as the answer has no more rows than that.
   */
  protected readonly shown = signal(page);
  /**
   * Past the end, slice returns the rows there are, so shown may exceed their number. It also
   * keeps its value when a choice about duplicates brings a new list.
   */
  protected readonly rows = computed(() => this.flow.answer()?.transactions.slice(0, this.shown()) ?? []);
}
