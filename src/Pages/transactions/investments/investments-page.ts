/*
 * Lists investment transactions on top of `FilteredListPage`, to which it gives its own default
 * filter and a search limited to investments. Editing, creating and linking each end in a decision
 * whether the list must be loaded again. `TransactionPages` is provided by the component, so the
 * loaded pages belong to this page and not to another list.
 */
import { isOnOwnAccount, mayEdit } from '../../../shared/session/user-session';
import { NgComponentOutlet } from '@angular/common';
import { Component, computed, signal } from '@angular/core';
import search from '@phosphor-icons/core/regular/magnifying-glass.svg';
import plus from '@phosphor-icons/core/regular/plus.svg';
import type { TransactionFilter, TransactionSearch } from '../../../../contract/transactions.ts';
import { openLinking } from '../../../shared/accounts/open-linking';
import { pageParts } from '../../../shared/forms/page-parts';
import { defaultInvestmentFilter } from '../../../shared/money/_utils';
import { InvestmentItemComp, type InvestmentRowEvent } from '../../../shared/investments/investment-item';
import { TransactionsList } from '../../../shared/transactions/list/transactions-list';
import type { MoreAction } from '../../../shared/transactions/more-actions/entries';
import { MoreActions } from '../../../shared/transactions/more-actions/more-actions';
import { TransactionFilterComp } from '../filter/transaction-filter';
import { FilteredListPage } from '../list-page';
import { ListEnd } from '../list-end';
import { ListWait } from '../list-wait';
import { NoTransactions } from '../no-transactions';
import { TransactionPages } from '../transaction-pages';

/** The transactions in the member's investment accounts. */
@Component({
  selector: 'investments-page',
  imports: [
    InvestmentItemComp,
    ListEnd,
    ListWait,
    MoreActions,
    NgComponentOutlet,
    NoTransactions,
    pageParts,
    TransactionFilterComp,
    TransactionsList,
  ],
  providers: [TransactionPages],
  templateUrl: 'investments-page.html',
})
export class InvestmentsPage extends FilteredListPage {
  /**
   * A getter already works while the base class is being constructed, when the fields of this
   * class are not set yet.
   */
  protected override get defaultFilter(): TransactionFilter {
    return defaultInvestmentFilter;
  }

  protected readonly search = search;
  protected readonly plus = plus;
  protected readonly may_edit = mayEdit();
  protected readonly may_link = isOnOwnAccount();
  /** The id of the transaction that is being edited. There is only one at a time. */
  protected readonly edited = signal('');
  /** Members without any account see an introduction instead. */
  protected readonly is_landing = computed(
    () => !this._budget.GetAccounts().some((account) => account.isLinked || account.isManual),
  );

  protected override _Search(today: string): TransactionSearch {
    // The flag comes after the spread, so it wins over a value from the base class.
    return { ...super._Search(today), isInvestment: true };
  }

  /**
   * Handles both the start and the end of editing. Opening a row stores its id, which replaces the
   * row edited before, and any other event clears it. A deleted row is taken out of the loaded
   * pages without a new search. If editing ends without a change, the list is still loaded again
   * when the pages are marked as outdated.
   */
  protected onTransactionEdit({ id, item, is_edit, is_update, is_delete }: InvestmentRowEvent): void {
    this.edited.set(is_edit ? id : '');
    if (is_delete) this.pages.Remove(item);
    // With another date, the transaction has another position in the list.
    else if (is_update || (!is_edit && this.pages.is_outdated)) this.Retry();
  }

  /**
   * The dialog's code is only fetched when it is needed. If the dialog closes without a result,
   * the list stays as it is.
   */
  protected async CreateTransaction(): Promise<void> {
    const { CreateInvestmentOv } = await import('../../../shared/investments/create-investment-ov');
    if (await this._dialog.Ask(CreateInvestmentOv, {}, { withclose: false })) this._Load(true);
  }

  /**
   * Other actions do nothing here. The download's code is passed as a function, so this method
   * doesn't import it itself.
   */
  protected async Do(action: MoreAction): Promise<void> {
    if (action === 'sync-new-account') await this.LinkAccount();
    if (action === 'download-transactions') await this._Download(() => import('../download-activities'));
  }

  /**
   * Used by the "more" actions too. The list is only loaded again if linking reports a result.
   */
  protected async LinkAccount(): Promise<void> {
    const options = { returnTo: '/investments' };
    if (await openLinking(this._dialog, { qfLoanType: 'Investments' }, options)) this._Load();
  }
}
