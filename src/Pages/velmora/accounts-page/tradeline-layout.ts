/*
 * Shows the frame of an account page and runs the actions on the account. Nearly everything on
 * display is computed from the data input, so an action doesn't change the account locally: it
 * sends its request or opens a dialog, and then has CurrentPage load the data again. Deleting is
 * different, as it leaves the page. Syncing takes two steps: SyncNow starts it and turns on the
 * banner, whose reports then arrive in SyncAccountStatus. The signals is_syncing and sync_pool
 * carry the state between the two.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, input, signal } from '@angular/core';
import check from '@phosphor-icons/core/fill/check-circle-fill.svg';
import { canSync, isRevolving, syncState } from '../../../../contract/account.ts';
import { creditAccountText, goalsText } from '../../../shared/accounts/needed-by';
import { link } from '../../../shared/accounts/open-linking';
import { type BannerStatus, TradelineSyncing } from '../../../shared/accounts/syncing/tradeline-syncing';
import { API } from '../../../shared/api/api';
import { savingsQuestions } from '../../../shared/card-savings/savings-questions';
import { change } from '../../../shared/change/change';
import { navigateTo } from '../../../shared/core/navigate';
import { pageParts } from '../../../shared/forms/page-parts';
import { TransactionsService } from '../../../shared/money/transactions-service';
import { GetHoldingsData } from '../../../shared/data/holdings-data';
import { mayReplaceForms } from '../../../shared/overlay/ask-before-leaving';
import { DeleteConfirmOv } from '../../../shared/overlay/delete-confirm-ov';
import { AppContainer, dialogHost } from '../../../shared/overlay/modal-dialog';
import { Toast } from '../../../shared/overlay/toast';
import { CurrentPage } from '../../../shared/page/current-page';
import type { AdPixelViewDirective } from '../../../shared/pixels/ad-pixel-view';
import { openUpsell } from '../../../shared/premium/open-upsell';
import { isOnOwnAccount, mayEdit } from '../../../shared/session/user-session';
import { TradelineReviewComp } from '../../../shared/reviews/tradeline-review';
import { cents, formatTotal } from '../../../shared/util/money';
import { AccountEditOv } from './account-edit-ov';
import { balanceOf, nameOf } from './account-facts';
import { BalanceEditOv } from './balance-edit-ov';
import { linkAccount } from './link-account';
import { SavingBlock } from './saving-block';
import { TrdBalanceChart } from './trd-balance-chart';
import { TrdCreditScoreSimulator } from './trd-credit-score-simulator';
import { TrdLinkedDetails } from './trd-linked-details';
import { TrdLinkNotice } from '../../../shared/reviews/link-notice';
import { ratedFor } from '../../../shared/reviews/linked-page';
import { TrdPayHistory } from './trd-pay-history';
import { TrdReportDetails } from './trd-report-details';
import { TrdSavingsDetails } from './trd-savings-details';
import { whatIfs } from './what-if';
import type { TradelinePageData } from './tradeline-page';
import { limitOf } from '../../../shared/money/account';

/**
 * Looked up by the result of syncState. With "none" there is no tag, as nothing is linked that
 * could have a state.
 */
const tags = {
  synced: { text: 'Synced', look: '' },
  manual: { text: 'Manual', look: '' },
  paused: { text: 'Updates paused', look: '' },
  expired: { text: 'Needs your attention', look: 'warn' },
  'bank-issue': { text: 'Bank Issue', look: 'warn' },
  none: null,
};

/** The parts and actions that all account pages have in common. The page's own sections go inside. */
@Component({
  selector: 'tradeline-layout',
  imports: [
    NgTemplateOutlet,
    pageParts,
    SavingBlock,
    TradelineReviewComp,
    TradelineSyncing,
    TrdBalanceChart,
    TrdCreditScoreSimulator,
    TrdLinkedDetails,
    TrdLinkNotice,
    TrdPayHistory,
    TrdReportDetails,
    TrdSavingsDetails,
  ],
  templateUrl: 'tradeline-layout.html',
  styleUrl: 'tradeline-layout.scss',
})
export class TradelineLayout {
  readonly data = input.required<TradelinePageData>();

  protected readonly check = check;
  protected readonly total = formatTotal;
  protected readonly tradeline = computed(() => this.data().tradeline);
  protected readonly name = computed(() => nameOf(this.tradeline()));
  /**
   * In cents, like limit, so the two can be divided by each other. OpenBalanceEdit converts it to
   * dollars.
   */
  protected readonly balance = computed(() => balanceOf(this.tradeline()));
  protected readonly is_closed = computed(() => this.tradeline().openClosedSymbol === 'C');
  protected readonly state = computed(() => syncState(this.tradeline()));
  /**
   * The first case that applies wins: closed, then a sync started here, then the stored state. An
   * account marked "Updates paused" therefore shows "Syncing" while is_syncing is on.
   */
  protected readonly tag = computed(() => {
    if (this.is_closed()) return { text: 'Closed', look: '' };
    return this.is_syncing() ? { text: 'Syncing', look: '' } : tags[this.state()];
  });

  protected readonly balance_date = computed(
    () => this.tradeline().tradeLineUserData.financialAccountUserData?.budgetingBalanceDate ?? '',
  );

  protected readonly is_own = isOnOwnAccount();
  protected readonly may_edit = mayEdit();
  /**
   * True if the balance is the member's to keep up: the account has user data and either isn't
   * synced or has its updates paused. Closed accounts and members without the right to edit are
   * excluded.
   */
  protected readonly by_hand = computed(() => {
    const account = this.tradeline().tradeLineUserData.financialAccountUserData;
    return this.may_edit && !this.is_closed() && !!account && (!account.synced || this.state() === 'paused');
  });
  protected readonly rated = computed(() => ratedFor(this.tradeline()));
  protected readonly has_questions = computed(() => {
    const { Key, tradeLineLogicalId, tradeLineUserData, isCreditBuilderReportAccount } = this.tradeline();
    // We know the terms of our own credit account.
    if (!tradeLineLogicalId || this.is_closed() || isCreditBuilderReportAccount) return false;
    return savingsQuestions(Key, tradeLineUserData).length > 0;
  });
  protected readonly has_what_ifs = computed(() => whatIfs(this.tradeline()).length > 0);

  /** In cents; 0 if there is no limit. */
  protected readonly limit = computed(() => {
    const account = this.tradeline();
    return isRevolving(account) ? limitOf(account) : 0;
  });
  /**
   * Needs a limit above 0, since dividing by 0 gives no usable number. A balance of 45000 cents
   * with a limit of 100000 gives 45. A negative balance, such as after an overpayment, counts as
   * 0.
   */
  protected readonly percent = computed(() => Math.round((Math.max(0, this.balance()) / this.limit()) * 100));
  /**
   * The share for drawing, capped at 1: with 120 percent in use this is 1, while percent stays
   * 120.
   */
  protected readonly used = computed(() => Math.min(1, this.percent() / 100));

  protected readonly can_sync = computed(
    () => this.is_own && this.may_edit && !this.is_closed() && this.state() !== 'manual' && canSync(this.tradeline()),
  );
  /**
   * The default cash account can't be deleted, nor can accounts that only exist in the credit report. Linked bank
   * accounts have to be unlinked first.
   */
  protected readonly can_delete = computed(() => {
    const { budgetingId, Key } = this.tradeline();
    const is_linked = Key === 'bank' && this.state() !== 'none';
    return this.may_edit && !!budgetingId && !is_linked && !budgetingId.includes('QF-DEFAULT-CASH-IN-HAND');
  });

  /**
   * On while linkAccount runs, which includes loading the page's data again.
   */
  protected readonly fetching_acc = signal(false);
  /**
   * Turned on before the sync request is sent, and off when that fails or the banner reports an
   * end.
   */
  protected readonly is_syncing = signal(false);
  protected readonly sync = change({
    send: (id: string, once) =>
      API.fetchV3({ method: 'POST', action: 'budgeting/accounts/:id/refresh', params: { id }, ...once }),
    says: () => [`the sync of ${this.name()}`, 'was started'],
  });
  /**
   * Turned on once the request for a sync has succeeded. It may outlast is_syncing, so that the
   * result stays visible for a while.
   */
  protected readonly sync_pool = signal(false);
  /**
   * The timer that turns sync_pool off after a sync without transactions. It is kept so that
   * SyncNow can cancel it; otherwise the old timer could turn off the banner of a new sync.
   */
  private _hiding?: ReturnType<typeof setTimeout>;
  /**
   * The name is passed along just for the message; the request itself needs only the id.
   */
  protected readonly deletion = change({
    send: ({ id }: { id: string; name: string }, once) =>
      API.fetchV3({ method: 'DELETE', action: 'budgeting/accounts/:id', params: { id }, ...once }),
    says: ({ name }) => [`“${name}”`, 'was deleted'],
  });

  private readonly _dialog = dialogHost();
  private readonly _current = inject(CurrentPage);
  private readonly _toast = inject(Toast);
  private readonly _service = inject(TransactionsService);

  protected async EditAccountName(): Promise<void> {
    if (await this._dialog.Ask(AccountEditOv, { account: this.tradeline() })) await this._Refresh();
  }

  protected async OpenBalanceEdit(): Promise<void> {
    const { Key, budgetingId: id = '', tradeLineUserData } = this.tradeline();
    const is_investment = Key === 'inv';
    // The dialog gets the balance in dollars, so 12345 cents become 123.45. Holdings are loaded
    // for investment accounts only, before the dialog opens; other accounts are said to have none.
    const data = {
      id,
      balance: this.balance() / 100,
      is_investment,
      ...(is_investment ? await this._Holdings() : { has_holdings: false }),
      userManualBalance: !!tradeLineUserData.financialAccountUserData?.userManualBalance,
    };
    if (await this._dialog.Ask(BalanceEditOv, data)) await this._Refresh();
  }

  /** Links the account with its bank, or repairs the link. */
  protected async Link({ fix, view_id }: { fix: boolean; view_id: string }): Promise<void> {
    this.fetching_acc.set(true);
    // The flag is reset in finally, so it doesn't stay on if linking throws; the error itself is
    // still passed on. No _Refresh is needed here, because linkAccount loads the data again or
    // goes back to the list.
    await linkAccount(this._dialog, this._current, this.tradeline(), { fix, view_id }).finally(() =>
      this.fetching_acc.set(false),
    );
  }

  protected Upgrade(ad: AdPixelViewDirective): Promise<void> {
    return openUpsell(this._dialog, 'automatic-sync', { ad });
  }

  protected async StopSyncing(): Promise<void> {
    const { budgetingId, tradeLineUserData } = this.tradeline();
    // The warning is worked out before the dialog opens, from the account data as it is while the
    // link still exists.
    const warning = creditAccountText(tradeLineUserData.financialAccountUserData);
    if (await link(this._dialog, { deletelinking: true, budgetingId, warning })) await this._Refresh();
  }

  protected async SyncNow(): Promise<void> {
    // The banner may still show the end of the last sync. It only follows another one if it was turned off before.
    clearTimeout(this._hiding);
    this.sync_pool.set(false);
    this.is_syncing.set(true);
    // The banner is turned on only after the request has succeeded, so it never follows a sync
    // that didn't start. After a failure the tag returns to the stored state.
    if (await this.sync.run(this.tradeline().budgetingId ?? '')) this.sync_pool.set(true);
    else this.is_syncing.set(false);
  }

  /**
   * Handles what the banner reports. "fix-sync-issue" goes to the account list and skips the rest.
   * Other statuses end the syncing state and reload the data, and "refresh" also removes the
   * banner and scrolls to the top.
   */
  protected async SyncAccountStatus(status: BannerStatus): Promise<void> {
    if (status === 'fix-sync-issue') return navigateTo('/accounts');
    this.is_syncing.set(false);
    // Leaves the banner up for five seconds. The timer starts before the reload, so the time for
    // loading counts towards it.
    if (status === 'finished-without-transactions') this._hiding = setTimeout(() => this.sync_pool.set(false), 5_000);
    await this._Refresh();
    if (status !== 'refresh') return;
    this.sync_pool.set(false);
    AppContainer()?.scrollTo({ top: 0 });
  }

  protected async Delete(): Promise<void> {
    // Asks about open forms first, so that a member who wants to keep them never gets to the
    // question about deleting.
    if (!(await mayReplaceForms())) return;
    const { budgetingId: id = '', tradeLineLogicalId } = this.tradeline();
    // An account with a tradeLineLogicalId is also in the credit report, which this deletion
    // doesn't touch.
    const stays = tradeLineLogicalId ? 'It stays in your credit report. ' : '';
    const content = `${stays}Its transactions here are deleted, too, and disappear from the budgets and reports of earlier months.`;
    const title = `Delete “${this.name()}”?`;
    const question = { title, content: `${content} ${await goalsText(this._service, id)}`, keepBtnText: 'Keep it' };
    if (!(await this._dialog.Ask(DeleteConfirmOv, question))) return;
    // If the request fails, the page stays open, without the toast that confirms the deletion.
    if (!(await this.deletion.run({ id, name: this.name() }))) return;
    this._current.Back();
    await this._toast.Show('The account is deleted.');
  }

  /** Whether there are holdings in the account, and what they are worth in cents. */
  private async _Holdings(): Promise<{ has_holdings: boolean; held?: number }> {
    const answer = await GetHoldingsData().catch(() => null);
    // If the holdings can't be loaded, the balance shouldn't be changed, so this assumes that there are some.
    if (!answer) return { has_holdings: true };
    const all = answer.holdings.filter(({ accountId }) => accountId === this.tradeline().budgetingId);
    // Each value is converted to cents before adding, which avoids the rounding errors of sums in
    // dollars. Holdings without a value count as 0. An empty account gives held = 0, whereas held
    // is missing if loading failed.
    const held = all.reduce((sum, { marketValue }) => sum + cents(marketValue ?? 0), 0);
    return { has_holdings: all.length > 0, held };
  }

  private async _Refresh(): Promise<void> {
    await this._current.DataRetry();
  }
}
