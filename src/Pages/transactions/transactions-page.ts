/*
 * Shows the member's transactions as a list or by merchant, with a filter, totals, a review prompt
 * and a mode for selecting several rows. It builds on FilteredListPage, and each page gets its own
 * TransactionPages for the rows and BulkSelection for the selection. Events from rows either
 * change the loaded rows in place or ask for a reload through _fetches. Opening another page ends
 * the selection, and a background load also refreshes the merchants.
 */
import { NgComponentOutlet } from '@angular/common';
import { afterNextRender, Component, effect, inject, signal, type Type, untracked, viewChild } from '@angular/core';
import search from '@phosphor-icons/core/regular/magnifying-glass.svg';
import list from '@phosphor-icons/core/regular/list-bullets.svg';
import plus from '@phosphor-icons/core/regular/plus.svg';
import storefront from '@phosphor-icons/core/regular/storefront.svg';
import type { TransactionRecord } from '../../../contract/transactions.ts';
import { events } from '../../shared/core/events';
import { pageParts } from '../../shared/forms/page-parts';
import { onFreePlan } from '../../shared/plans/plan-names';
import { Tippy } from '../../shared/directives/tippy';
import { mayReplaceForms } from '../../shared/overlay/ask-before-leaving';
import { whenUncovered } from '../../shared/overlay/modal-dialog';
import { focusInside } from '../../shared/page/focus-inside';
import { mayEdit } from '../../shared/session/user-session';
import { TransactionsList } from '../../shared/transactions/list/transactions-list';
import type { MoreAction } from '../../shared/transactions/more-actions/entries';
import { MoreActions } from '../../shared/transactions/more-actions/more-actions';
import { TransactionReviewComp } from '../../shared/transactions/review/transaction-review';
import type { TransactionRowEvent } from '../../shared/transactions/row/transaction-item';
import { BulkSelection } from './bulk/selection';
import { TransactionFilterComp } from './filter/transaction-filter';
import { FilteredListPage } from './list-page';
import { ListEnd } from './list-end';
import { ListWait } from './list-wait';
import { MerchantList } from './merchants/merchant-list';
import { NoTransactions } from './no-transactions';
import { TransactionPages } from './transaction-pages';
import { TransactionTotals } from './transaction-totals';

/** The list of the member's transactions. */
@Component({
  selector: 'transactions-page',
  imports: [
    ListEnd,
    ListWait,
    NgComponentOutlet,
    NoTransactions,
    MerchantList,
    MoreActions,
    pageParts,
    Tippy,
    TransactionFilterComp,
    TransactionReviewComp,
    TransactionsList,
    TransactionTotals,
  ],
  providers: [BulkSelection, TransactionPages],
  templateUrl: 'transactions-page.html',
  styleUrl: 'transactions-page.scss',
})
export class TransactionsPage extends FilteredListPage {
  protected readonly currentPageName: string = 'transactions';
  protected readonly search = search;
  protected readonly plus = plus;
  protected readonly may_edit = mayEdit();

  private readonly _focus = focusInside();
  protected readonly selection = inject(BulkSelection);
  /**
   * The bar for selected transactions, null until its code is loaded for the first selection. It
   * stays set afterwards, and the effect in the constructor relies on that.
   */
  protected readonly bulk_bar = signal<Type<unknown> | null>(null);
  /**
   * Undefined while no merchant list is rendered, so callers must allow for that.
   */
  private readonly _merchants = viewChild(MerchantList);

  protected readonly activeView = signal<'transaction' | 'merchant'>('transaction');
  protected readonly views = [
    { key: 'transaction', text: 'Transactions', icon: list },
    { key: 'merchant', text: 'Merchants', icon: storefront },
  ] as const;

  constructor() {
    super();
    if (onFreePlan() && this._route.snapshot.queryParams['recurring'] === 'true')
      afterNextRender(() => void this._OfferRecurring());
    // The actions for selected transactions take the place of the tab bar.
    effect(() => {
      const selecting = this.selection.selecting();
      // The first run, before any selection, must not send a tab event or move the focus. The bar
      // is read untracked, so that setting it in BeginSelection doesn't run the effect by itself.
      if (!selecting && !untracked(this.bulk_bar)) return;
      events.emit('$page:vlm:tabs', !selecting);
      // The focus follows the mode: to a checkbox when selecting begins, and back to the select
      // button when it ends.
      this._focus(selecting ? '[role=checkbox]' : '.select');
    });
  }

  override ngOnInit(): void {
    super.ngOnInit();
    // The timeout lets the current initialization finish before listeners hear of the new page.
    setTimeout(() => events.emit('$page:vlm:tabs:locchange', this.currentPageName));
  }

  /** Shows the merchant's transactions among the search results. */
  protected OpenMerchant(name: string): void {
    this.activeView.set('transaction');
    this.search_open.set(true);
    this._bar().ShowMerchant(name);
  }

  /**
   * Applies what happened in a row. A plain edit is patched into the loaded rows, which keeps the
   * list where it is; changes that may affect more than that row go through a reload.
   */
  protected onTransactionEdit({ item, is_edit, is_update, is_delete, is_bulk, children }: TransactionRowEvent): void {
    // TransactionPages sets is_outdated when a background load fails while a row is open. Now that
    // the row is no longer being edited, the missed load is made up for.
    if (!is_edit && this.pages.is_outdated) this._fetches.next(true);
    if (!is_update) return;
    // Looked up before the rows are changed, since afterwards the old date and merged value would
    // be gone.
    const old = this.pages.transactionData().find(({ id }) => id === item.id);
    // An upcoming payment becomes another transaction once the member says that it was made. A corrected entry can turn
    // out to be a purchase that is in the list already.
    const is_other = old?.transactionDatetime !== item.transactionDatetime || old.merged !== item.merged;
    // A row that moves from May 3 to May 5 may belong elsewhere in the list, so it isn't patched.
    // A row that isn't in the list counts as changed too. Splits and deletions skip this
    // comparison and are handled below.
    if (is_bulk || (!children && !is_delete && is_other)) return void this._fetches.next(true);
    if (children) {
      this.pages.Regroup(item, children);
      // Regrouping takes the edited row out of the list, so the focus moves to the first part.
      // With no children, the parts were joined again, and it goes to the original.
      this._focus(`[data-id="${(children[0] ?? item).id}"] button`);
    } else if (is_delete) this.pages.Remove(item);
    else this.pages.Replace(item);
    // It may no longer match the filter.
    if (this.filterHasChangeValue()) this._fetches.next(true);
    else void this.pages.FetchTransactionSummary(true);
  }

  protected OnTransactionConfirmed(item: TransactionRecord): void {
    this.pages.Replace(item);
    // It may have been split, and a rule that was made with it has also changed others.
    whenUncovered(this._renew);
  }

  /** Shows all transactions that need a review. */
  protected ShowPending(): void {
    // Starts from the default filter, so choices the member made before don't narrow the result.
    this._bar().Begin({ ...this.defaultFilter, reviewed: 'false' });
  }

  protected async SetView(view: 'transaction' | 'merchant'): Promise<void> {
    // Changing the view would discard open forms, so the member can refuse, which also keeps the
    // selection. Choosing the current view again asks nothing, but still ends the selection.
    if (view !== this.activeView() && !(await mayReplaceForms())) return;
    this.selection.End();
    this.activeView.set(view);
  }

  protected async BeginSelection(): Promise<void> {
    if (!(await mayReplaceForms())) return;
    const { BulkBar } = await import('./bulk/bulk-bar');
    // The bar is set before the selection begins, so that it is there when the effect reacts to
    // the new mode.
    this.bulk_bar.set(BulkBar);
    this.selection.Begin();
  }

  protected async Do(action: MoreAction): Promise<void> {
    if (action === 'add-transaction') await this.CreateTransaction();
    if (action === 'download-transactions') await this._Download(() => import('./download-transactions'));
    if (action !== 'transactions-bulk') return;
    // Remembered first, because SetView ends the selection. The action thus works as a switch: it
    // begins a selection if there was none, and otherwise leaves it ended.
    const was_selecting = this.selection.selecting();
    await this.SetView('transaction');
    if (!was_selecting) await this.BeginSelection();
  }

  protected async CreateTransaction(): Promise<void> {
    const { CreateTransactionOv } = await import('../../shared/transactions/create/create-transaction-ov');
    const created = await this._dialog.Ask(CreateTransactionOv, {}, { withclose: false });
    // A background load keeps the visible rows until the new ones arrive.
    if (created) this._Load(true);
  }

  protected async LinkAccount(): Promise<void> {
    const { openLinking } = await import('../../shared/accounts/open-linking');
    // After linking an account, the list is loaded in the foreground, which empties it first. If
    // openLinking gives a falsy result, nothing is loaded.
    if (await openLinking(this._dialog, {}, { returnTo: '/transactions' })) this._Load();
  }

  /** The member followed a link to reminders for recurring payments, which their plan doesn't include. */
  private async _OfferRecurring(): Promise<void> {
    const { openUpsell } = await import('../../shared/premium/open-upsell');
    await openUpsell(this._dialog, 'bill-reminders');
  }

  protected override _OpenPage(page: number, background = false): void {
    // The selection belongs to the rows on display, so it ends before another page takes their
    // place.
    this.selection.End();
    super._OpenPage(page, background);
  }

  /** In the background, the merchants stay on the page, and only follow the filter by themselves. */
  protected override _Load(background = false): void {
    super._Load(background);
    if (background) void this._merchants()?.Load();
  }
}
