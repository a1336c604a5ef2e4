import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, effect, inject, input, signal, untracked } from '@angular/core';
import { canSync, isDebt, isRevolving, syncState } from '../../../../contract/account.ts';
import { pageParts } from '../../../shared/forms/page-parts';
import { TransactionsService } from '../../../shared/money/transactions-service';
import { events } from '../../../shared/core/events';
import { dialogHost } from '../../../shared/overlay/modal-dialog';
import { CurrentPage } from '../../../shared/page/current-page';
import { AdPixelViewDirective } from '../../../shared/pixels/ad-pixel-view';
import { isOnOwnAccount, mayEdit } from '../../../shared/session/user-session';
import { TransactionItemComp, type TransactionRowEvent } from '../../../shared/transactions/row/transaction-item';
import { idOf, nameOf } from './account-facts';
import { linkAccount } from './link-account';
import type { TradelinePageData } from './tradeline-page';

const show_more_limit = 5;

/** The latest transactions of an account. */
@Component({
  selector: 'recent-transaction',
  imports: [AdPixelViewDirective, NgTemplateOutlet, pageParts, TransactionItemComp],
  templateUrl: 'trd-recent-transaction.html',
  styleUrl: 'trd-recent-transaction.scss',
  host: { class: 'qf-card qf-rows' },
})
export class TrdRecentTransaction {
  readonly data = input.required<Pick<TradelinePageData, 'tradeline' | 'transactions' | 'plan_id'>>();

  protected readonly transactions = computed(() => this.data().transactions);
  protected readonly id = computed(() => idOf(this.data().tradeline));
  /** The account isn't linked with its bank yet, so the member is offered to sync its transactions. */
  protected readonly show_start_budget_ov = computed(() => {
    const { tradeline } = this.data();
    const can_link = isOnOwnAccount() && canSync(tradeline) && tradeline.openClosedSymbol !== 'C';
    return can_link && syncState(tradeline) === 'none';
  });

  /** Credit Builder lists the purchases and payments of its account itself. */
  protected readonly is_credit_builder = computed(() => !!this.data().tradeline.isCreditBuilderReportAccount);
  /** Nothing moves on a closed account anymore. */
  protected readonly may_add = computed(
    () => this.data().tradeline.openClosedSymbol !== 'C' && !this.is_credit_builder(),
  );

  protected readonly loading = signal(false);
  protected readonly may_edit = mayEdit();
  protected readonly is_more = signal(false);
  protected readonly can_expand = computed(() => this.transactions().length > show_more_limit);
  protected readonly rows = computed(() => this.transactions().slice(0, this.is_more() ? undefined : show_more_limit));
  private readonly _dialog = dialogHost();
  private readonly _current = inject(CurrentPage);

  constructor() {
    const service = inject(TransactionsService);
    // The rows need names and icons from the service. A change to the account clears them, so they are loaded again.
    effect(() => {
      this.transactions();
      untracked(() => void Promise.all([service.LoadAccounts(), service.LoadCategories()]));
    });
  }

  /** The balance follows, and the transaction may belong to another account now. */
  protected async OnEdit({ is_update }: TransactionRowEvent): Promise<void> {
    if (is_update) await this._Refresh();
  }

  /** Adds a transaction. If the account can be linked, the member can choose to sync it instead. */
  protected async LogicCheckAddTransaction(ad: AdPixelViewDirective): Promise<void> {
    if (this.loading()) return;
    if (!this.show_start_budget_ov()) return this._AddTransaction();
    const { tradeline } = this.data();
    const returnTo = `/accounts/${this.id()}`;
    if (!ad.is_clicked) void ad.TriggerClickPixel({ should_return: true });
    const start = await this._Late(import('../../../shared/transactions/landing/start-budget'));
    const choice = await start?.chooseStart(this._dialog, returnTo, ad.viewId);
    if (choice === 'add_transaction') await this._AddTransaction();
    if (choice === 'open_finicity') await linkAccount(this._dialog, this._current, tradeline);
  }

  private async _AddTransaction(): Promise<void> {
    const form = await this._Late(import('../../../shared/transactions/create/create-transaction-ov'));
    const { tradeline } = this.data();
    const id = this.id();
    const is_loan = isDebt(tradeline) && !isRevolving(tradeline);
    const data = {
      [is_loan ? 'loanId' : 'accountId']: id,
      ...(!tradeline.budgetingId && { unlisted: { id, name: nameOf(tradeline) } }),
    };
    if (form && (await this._dialog.Ask(form.CreateTransactionOv, data, { withclose: false }))) await this._Refresh();
  }

  /** Loads code on demand, and shows an error if that fails. */
  private async _Late<T>(load: Promise<T>): Promise<T | null> {
    this.loading.set(true);
    try {
      return await load;
    } catch {
      events.emit('$api:customFail');
      return null;
    } finally {
      this.loading.set(false);
    }
  }

  protected ShowMore(): void {
    this.is_more.update((more) => !more);
  }

  private async _Refresh(): Promise<void> {
    await this._current.DataRetry();
  }
}
