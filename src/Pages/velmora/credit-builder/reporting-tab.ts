/*
 * Shows which rent and utility bills are reported and lets the member add bills, manage checking
 * accounts or turn reporting off. The loaded page data comes in as an input, and the computed
 * signals derive from it what the tab displays. Adding a bill navigates to another page or emits
 * an event, while linking is left to the parent through `link`. Removing an account and disabling
 * the feature are requests made here, each after a question in the dialog that the parent
 * supplies. Handlers that act on the account first check that members are on their own account.
 */
import { Component, computed, inject, input, output, signal } from '@angular/core';
import down from '@phosphor-icons/core/regular/caret-down.svg';
import up from '@phosphor-icons/core/regular/caret-up.svg';
import type { CheckingAccount, ReportingPage } from '../../../../contract/credit-builder.ts';
import { creditAccountText, goalsText } from '../../../shared/accounts/needed-by';
import { API } from '../../../shared/api/api';
import { change } from '../../../shared/change/change';
import { addressOf, navigateTo } from '../../../shared/core/navigate';
import { pageParts } from '../../../shared/forms/page-parts';
import { TransactionsService } from '../../../shared/money/transactions-service';
import type { ngModalDialog } from '../../../shared/overlay/modal-dialog';
import { CurrentPage } from '../../../shared/page/current-page';
import { AdPixelViewDirective } from '../../../shared/pixels/ad-pixel-view';
import { counted } from '../../../shared/util/numbers';
import { isOnOwnAccount } from '../../../shared/session/user-session';
import { ShowAuthorizationError } from './access';
import { billLabel, billName, getIconClassName, kindOf, lastPayment, onTimeText, reportedTime } from './bills';
import { CheckingAccounts } from './checking-accounts';
import { CreditBuilderBillAdded } from './credit-builder-overlay';
import { HowItWorks } from './how-it-works';

/**
 * An empty request means a new account. `fix` asks for the repair of an existing link, so
 * LinkAccount sets it only together with an account.
 */
export interface LinkRequest {
  account?: CheckingAccount;
  fix?: boolean;
}

/** Rent and utility bills: those that are reported, those that could be, and the checking accounts that pay them. */
@Component({
  selector: 'reporting-tab',
  imports: [AdPixelViewDirective, CheckingAccounts, HowItWorks, pageParts],
  templateUrl: 'reporting-tab.html',
  styleUrls: ['tabs.scss', 'reporting-tab.scss'],
  host: { class: 'qf-group' },
})
export class ReportingTab {
  readonly data = input.required<ReportingPage>();
  readonly basic_user = input(false);
  readonly awaits_bills = input(false);
  readonly plan_name = input<string | null>(null);
  readonly confirmation = input.required<ngModalDialog>();
  /** A member on the free plan wants to use this feature. */
  readonly premium = output<string | undefined>();
  /** The member wants to link a checking account or repair its link. */
  readonly link = output<LinkRequest>();
  /** The member wants to add a bill before any payment has arrived. */
  readonly wait = output();
  /** The member's accounts have changed. */
  readonly changed = output();

  /**
   * Read once when the tab is created, for the template. The handlers call isOnOwnAccount again at
   * the time of the click.
   */
  protected readonly is_own = isOnOwnAccount();
  protected readonly up = up;
  protected readonly down = down;
  protected readonly counted = counted;
  protected readonly billName = billName;
  protected readonly billLabel = billLabel;
  /**
   * A name without a known kind is looked up as an empty text.
   */
  protected readonly _KindIcon = (name: string): string => getIconClassName(kindOf(name) ?? '');
  protected readonly lastPayment = lastPayment;
  protected readonly onTimeText = onTimeText;
  protected readonly reportedTime = reportedTime;
  protected readonly getIconClassName = getIconClassName;
  protected readonly steps = [
    'Sync your checking account.',
    'Identify bills that you want added to your TransUnion credit report.',
    'Quillfin will help you build your credit by reporting only positive information, monthly.',
  ];

  protected readonly how_it_works_expanded = signal(false);
  protected readonly previous_expanded = signal(false);
  /**
   * The name is passed along with the id only for the message; the request uses just the id.
   */
  protected readonly removal = change({
    send: ({ id }: { id: string; display_name: string }, once) =>
      API.fetchV3({ method: 'DELETE', action: 'budgeting/accounts/:id', params: { id }, events: false, ...once }),
    says: ({ display_name }) => [display_name, 'was removed'],
  });
  /**
   * The budgeting id of the account being removed. It is set before the question appears, so it
   * also covers the time the dialog is open, which `removal.busy()` doesn't.
   */
  protected readonly deleting = signal<string | null>(null);
  protected readonly disabling = change({
    send: (_: object, once) =>
      API.fetchV3({ method: 'POST', action: 'creditaccount/DisableReporting', events: false, ...once }),
    says: () => ['Credit Builder', 'was disabled'],
  });

  protected readonly synced = computed(() => this.data().synced_checking_accounts);
  /** False if no bill is reported and none was requested. The tab then explains how it works. */
  protected readonly begun = computed(() => {
    // Consent alone is enough, even with four empty lists. Eligible accounts don't count, since
    // they are only candidates.
    const { enabledAccounts, pausedAccounts, pending_review_accounts, on_hold_accounts, consented } = this.data();
    return (
      consented ||
      [enabledAccounts, pausedAccounts, pending_review_accounts, on_hold_accounts].some((bills) => bills.length)
    );
  });
  /**
   * Accounts that are paused, on hold or under review don't matter here: only eligible and enabled
   * bills end the waiting.
   */
  protected readonly found_none_yet = computed(() => {
    const { eligible_accounts, enabledAccounts } = this.data();
    return this.awaits_bills() && !eligible_accounts.length && !enabledAccounts.length;
  });
  /**
   * With reported bills but no consent the heading is empty. With none reported, consent makes no
   * difference.
   */
  protected readonly bills_heading = computed(() => {
    const { enabledAccounts, consented } = this.data();
    if (!enabledAccounts.length) return 'Bills that build credit';
    return consented ? 'Add more bills' : '';
  });

  private readonly _current = inject(CurrentPage);
  private readonly _service = inject(TransactionsService);

  protected ToggleHowItWorks(): void {
    this.how_it_works_expanded.update((open) => !open);
  }

  protected TogglePreviousReported(): void {
    this.previous_expanded.update((open) => !open);
  }

  /**
   * Asks for the member's consent. Whoever wanted to add a `kind` of bill goes on to that, unless no account is synced yet:
   * the bill may then be found by itself.
   */
  protected EnableMerchant(id?: string, kind?: string): void {
    if (!isOnOwnAccount()) return ShowAuthorizationError();
    // No new bill is started while an account is being removed, as the removal may change which
    // accounts are synced.
    if (this.removal.busy()) return;
    // Members on the free plan get the offer instead, and the bill's id goes with it.
    if (this.basic_user()) return this.premium.emit(id);
    // Spreading a falsy value adds nothing, so parts that don't apply are left out. With one
    // synced account and the kind "rent", the address ends in "?consent=true&type=rent"; with no
    // synced account the kind is dropped and there is no query.
    const query = new URLSearchParams({
      ...(id && { account: id }),
      ...(this.synced().length && { consent: 'true', ...(kind && { type: kind }) }),
    });
    navigateTo(`/credit-builder/confirm${query.size ? `?${query}` : ''}`);
  }

  /**
   * The order of the checks decides where the member ends up: the plan comes first, then waiting
   * for payments, then consent, and only then the page for adding a bill.
   */
  protected AddAnotherBill(kind?: string): void {
    if (!isOnOwnAccount()) return ShowAuthorizationError();
    if (this.removal.busy()) return;
    if (this.basic_user()) return this.premium.emit(undefined);
    if (this.found_none_yet()) return this.wait.emit();
    // Without a synced account or consent, the consent page has to come first; it receives the
    // kind so that the choice isn't lost.
    if (!this.synced().length || !this.data().consented) return this.EnableMerchant(undefined, kind);
    navigateTo(kind ? addressOf`/credit-builder/add?type=${kind}` : '/credit-builder/add');
  }

  protected SyncCheckingAccount(): void {
    if (!isOnOwnAccount()) return ShowAuthorizationError();
    this.link.emit({});
  }

  /** Links an account, given either directly or by the id that a bill refers to. */
  protected LinkAccount(account: CheckingAccount | null, fix = false, financialAccountId?: string): void {
    if (!isOnOwnAccount()) return ShowAuthorizationError();
    // May find nothing, for instance if the bill's account is no longer synced. The request then
    // has no account and `fix` is false, so it reads as a new link.
    const linked = account ?? this.synced().find(({ id }) => id === financialAccountId);
    this.link.emit({ account: linked, fix: fix && !!linked });
  }

  protected async DeleteCheckingAccount({ display_name, tradeLineUserData }: CheckingAccount): Promise<void> {
    if (!isOnOwnAccount()) return ShowAuthorizationError();
    const link = tradeLineUserData.financialAccountUserData;
    const id = link.budgetingId;
    // An account without a budgeting id can't be addressed by the request, so nothing happens.
    if (this.deleting() || !id) return;
    // Set before the first `await`, because a second click while the goals are loading would
    // otherwise open another question.
    this.deleting.set(id);
    const text = [
      `${display_name} and its transactions will be removed from Quillfin, not only from the credit builder.`,
      creditAccountText(link),
      await goalsText(this._service, id),
    ];
    const confirmed = await this._Ask('Remove this account?', text.join(' '), 'Remove');
    if (confirmed) await this.removal.run({ id, display_name });
    // Also reached if the member declines, so that another account can be removed afterwards.
    this.deleting.set(null);
    if (confirmed) this.changed.emit();
  }

  protected async DisableCreditBuilder(): Promise<void> {
    if (!isOnOwnAccount()) return ShowAuthorizationError();
    if (this.disabling.busy()) return;
    const text =
      'Disabling your Credit Builder will stop reporting your current and upcoming eligible bills to your TransUnion credit report.<br/><br/>Are you sure you want to disable it?';
    // The page data is loaded again only if the member agreed and the request gave a result;
    // otherwise the tab stays as it is.
    if ((await this._Ask('Confirmation', text, 'Disable')) && (await this.disabling.run({})))
      await this._current.DataRetry();
  }

  /**
   * Can also resolve to null, which both callers treat as a "no".
   */
  private _Ask(title: string, content: string, button: string): Promise<boolean | null> {
    return this.confirmation().Ask(CreditBuilderBillAdded, {
      title,
      content,
      button,
      button_cancel: 'Cancel',
      is_confirm: true,
    });
  }
}
