/*
 * Shows the sources of one kind as rows with a total, or a short text when there are none.
 * Everything on screen is computed from the two inputs, `kind` and `record`, so a new record is
 * enough to refresh it. A tap emits the key of a source and leaves opening the form to the parent.
 * Adding takes one of two paths: bank accounts and investments are linked through a dialog, after
 * which the page loads its data again, while the other kinds emit the key of the next free place.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import next from '@phosphor-icons/core/regular/caret-right.svg';
import type { QuillmarkRecord } from '../../../contract/quillmark.ts';
import { openLinking } from '../../shared/accounts/open-linking';
import { pageParts } from '../../shared/forms/page-parts';
import { dialogHost } from '../../shared/overlay/modal-dialog';
import { CurrentPage } from '../../shared/page/current-page';
import { isOnOwnAccount, mayEdit } from '../../shared/session/user-session';
import { dollars, type Kind, kindTexts, rowsOf, totalsOf, wholeIncome } from './sources';

/**
 * All sources of a kind with their total. Tapping a source, or the button for a new one, asks the parent to open its
 * form.
 */
@Component({
  selector: 'source-list',
  imports: [pageParts],
  template: `
    @if (rows().length) {
      <section class="qf-card qf-rows" [attr.aria-label]="text().title">
        @for (row of rows(); track row.id) {
          <button class="qf-row" type="button" (click)="edit.emit(row.id)">
            <span class="qf-row-main">
              <span class="qf-name">{{ row.name }}</span>
              <span class="qf-support qf-muted">{{ row.details }}</span>
            </span>
            <span class="qf-money">{{ row.amount }}</span>
            <qf-icon [src]="next" />
          </button>
        }
        @if (rows().length > 1 || is_account()) {
          <div class="total">
            <span>{{ text().total }}:</span> <b class="qf-money">{{ totals().now }}</b>
            @if (totals().later; as later) {
              <span class="qf-support qf-muted">{{ later }}</span>
            }
          </div>
        }
      </section>
    } @else {
      <div class="qf-state">
        <qf-plume kind="begin" />
        <h2>Nothing here yet</h2>
        <p>{{ none() }}</p>
      </div>
    }
    @if (may_add()) {
      @if (whole_income(); as name) {
        <p class="qf-support qf-muted">
          “{{ name }}” is everything that you told us you earn. If you add a part of it here, lower that amount by as
          much.
        </p>
      }
      <button class="qf-button" type="button" [class.tonal]="rows().length" (click)="AddAcc()">
        {{ text().add }}
      </button>
    }
  `,
  styleUrl: 'source-rows.scss',
})
export class SourceList {
  readonly kind = input.required<Kind>();
  readonly record = input.required<QuillmarkRecord>();
  /** The key of the source to change or to add: see `sourceAt`. */
  readonly edit = output<string>();

  protected readonly next = next;
  protected readonly text = computed(() => kindTexts[this.kind()]);
  protected readonly rows = computed(() => rowsOf(this.record(), this.kind()));
  protected readonly totals = computed(() => totalsOf(this.record(), this.kind()));

  /**
   * False for kinds other than income, and undefined once another current income is listed next to
   * the total; both hide the advice in the template.
   */
  protected readonly whole_income = computed(() => this.kind() === 'income' && wholeIncome(this.record()));

  /** Until there are accounts, the score counts what the member has told us of. */
  protected readonly none = computed(() => {
    // An unknown balance and one of 0 both lead to the usual text for an empty list.
    const saved = this.record().investmentInfo?.totalBankBalance;
    return this.kind() === 'bank' && saved
      ? `So far, we count the ${dollars(saved)} that you told us of. Once you add your accounts, their balances count instead.`
      : this.text().none;
  });

  /**
   * Decides three things: how a source is added, who may add it, and whether the total is shown
   * for a single row.
   */
  protected readonly is_account = computed(() => ['investment', 'bank'].includes(this.kind()));
  /** Only the owner of an account can link others. */
  protected readonly may_add = computed(() => (this.is_account() ? isOnOwnAccount() : mayEdit()));

  private readonly _dialog = dialogHost();
  private readonly _page = inject(CurrentPage);

  /** Accounts are added through the same dialog as everywhere else. */
  protected async AddAcc(): Promise<void> {
    // The number of rows is the position that the new source will take. With three rows the key is
    // "3", for which `sourceAt` finds nothing yet, so the form opens empty.
    if (!this.is_account()) return this.edit.emit(String(this.rows().length));
    const kind = this.kind();
    // Tells the dialog which sort of account to begin with; only bank and investment get this far.
    const qfLoanType = kind === 'bank' ? 'Bank Account' : 'Investments';
    const returnTo = `/quillmark/retirement/income/${kind}`;
    // Without a result from the dialog nothing was linked, so the data isn't loaded again.
    if (!(await openLinking(this._dialog, { qfLoanType }, { direct: false, returnTo }))) return;
    // The new account isn't added to the list here. It appears when the parent passes a record
    // with it.
    await this._page.DataRetry();
  }
}
