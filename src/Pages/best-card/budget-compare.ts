/*
 * Draws a table with a row for each feature and a column for each of the two apps. It starts with
 * a short list, and a button below it switches a signal that makes `rows` return the full one. Our
 * own column has a check mark, or a "Premium" tag if the row is marked so; the other column
 * follows the row's `competitor` flag.
 */
import { Component, computed, input, signal } from '@angular/core';
import check from '@phosphor-icons/core/fill/check-circle-fill.svg';
import cross from '@phosphor-icons/core/regular/x-circle.svg';
import type { BudgetCompare } from '../../../contract/best-of.ts';
import { pageParts } from '../../shared/forms/page-parts';

/**
 * A comparison with seven rows or fewer is complete from the start and has no button.
 */
const shown_at_first = 7;

/** Compares the features of our app with those of another one. */
@Component({
  selector: 'qf-love-qf-budget',
  imports: [pageParts],
  template: `
    <section class="qf-card" aria-labelledby="budget-compare">
      <table>
        <caption id="budget-compare">
          Quillfin and
          {{
            companyCompares().competitor
          }}
        </caption>
        <thead>
          <tr>
            <th scope="col">Feature</th>
            <th scope="col">Quillfin</th>
            <th scope="col">{{ companyCompares().competitor }}</th>
          </tr>
        </thead>
        <tbody>
          @for (row of rows(); track row.name) {
            <tr>
              <th scope="row">{{ row.name }}</th>
              @for (has of [true, row.competitor]; track $index) {
                <td>
                  @if ($first && row.premium) {
                    <span class="qf-tag">Premium</span>
                  } @else {
                    <qf-icon [class]="has ? 'qf-good' : 'qf-muted'" [src]="has ? check : cross" />
                    <span class="cdk-visually-hidden">{{ has ? 'Yes' : 'No' }}</span>
                  }
                </td>
              }
            </tr>
          }
        </tbody>
      </table>
      @if (rows().length < companyCompares().rows.length) {
        <button class="qf-link" type="button" (click)="showAllCompares.set(true)">Show All Features</button>
      }
    </section>
  `,
  styles: `
    table {
      width: 100%;
      border-collapse: collapse;
    }
    caption {
      padding-bottom: 8px;
      font-size: 1.0625rem;
      font-weight: 640;
      text-align: left;
    }
    th,
    td {
      padding: 10px 0;
      text-align: center;
    }
    th:first-child {
      text-align: left;
    }
    thead th {
      color: var(--qf-muted);
      font-size: 0.8125rem;
      font-weight: 400;
    }
    tbody th {
      font-weight: 400;
    }
    tbody tr {
      border-top: 1px solid var(--qf-line);
    }
    button {
      margin-top: 12px;
    }
  `,
})
export class QfLoveQFBudgetComponent {
  /**
   * Feature names should be unique within a comparison, since the table tracks its rows by name.
   */
  readonly companyCompares = input.required<BudgetCompare>();

  protected readonly check = check;
  protected readonly cross = cross;
  /**
   * Nothing here sets it back, so the list stays open even if another comparison is passed in
   * later.
   */
  protected readonly showAllCompares = signal(false);
  /**
   * An end of `undefined` makes `slice` go to the end of the list. Of 10 rows, 7 show at first;
   * after the click there are 10, which is no longer fewer than the total, so the button goes
   * away.
   */
  protected readonly rows = computed(() =>
    this.companyCompares().rows.slice(0, this.showAllCompares() ? undefined : shown_at_first),
  );
}
