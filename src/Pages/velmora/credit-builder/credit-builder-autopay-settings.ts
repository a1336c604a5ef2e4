/*
 * Edits how automatic payments are made and saves the changes together. The loaded data fills the
 * `settings` draft, and the controls change that draft until `SaveSettings` sends it. Saving
 * compares the draft with its earlier values and may take two requests, the first for the paying
 * account. Switching autopay goes through a confirmation dialog, and linking an account reloads
 * the data from which payers, days and the notice about a missing payer are derived.
 */
import { Component, computed, inject } from '@angular/core';
import type { AutopayAmountType, CheckingAccount, PaymentPage } from '../../../../contract/credit-builder.ts';
import { openLinking } from '../../../shared/accounts/open-linking';
import { API } from '../../../shared/api/api';
import { draft } from '../../../shared/change/draft';
import { pageParts } from '../../../shared/forms/page-parts';
import { dialogHost } from '../../../shared/overlay/modal-dialog';
import { CurrentPage } from '../../../shared/page/current-page';
import { pageRoutes } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { isOnOwnAccount } from '../../../shared/session/user-session';
import { changedFields } from '../../../shared/util/diff';
import { ShowAuthorizationError } from './access';
import { CheckingAccounts } from './checking-accounts';
import { loadFromTop } from './credit-builder-data';
import { CreditBuilderBillAdded } from './credit-builder-overlay';
import { PaymentActions } from './payment-actions';
import { AutopayDayValues, ReadAppClock, ReferenceNow } from './payment-calendar';
import { PaymentGuard } from './payment-guard';
import { ScheduledPayments } from './scheduled-payments';

export class CreditBuilderAutopaySettingsGuard extends PaymentGuard {}

/** The account that pays, and the date and amount of automatic payments. Changes only apply when they are saved. */
@Component({
  selector: 'credit-builder-autopay-settings-page',
  imports: [CheckingAccounts, pageParts, ScheduledPayments],
  templateUrl: 'credit-builder-autopay-settings.html',
  styleUrls: ['forms.scss', 'tabs.scss', 'credit-builder-payment.scss'],
})
export class CreditBuilderAutopaySettingsPage extends VelmoraPage<PaymentPage> {
  /**
   * Read once when the page is created. The methods that save or link ask again at the time of the
   * tap.
   */
  protected readonly is_own = isOnOwnAccount();
  protected readonly types: [AutopayAmountType, string][] = [
    ['AMOUNT_DUE', 'Minimum amount due'],
    ['STATEMENT_BALANCE', 'Statement balance'],
    ['CURRENT_BALANCE', 'Current balance'],
  ];

  protected readonly days = computed(() => AutopayDayValues(this.data().autopayDays));
  protected readonly is_charged_off = computed(() => this.data().accountStatus === 'CHARGED_OFF');
  /**
   * Pairs of id and name for the accounts that can still pay. Those that stopped syncing are
   * listed separately in `stopped`.
   */
  protected readonly payers = computed(() =>
    this.data()
      .accounts.filter(({ syncStopped }) => !syncStopped)
      .map(({ id, display_name }) => [id, display_name] as const),
  );
  protected readonly stopped = computed(() => this.data().accounts.filter(({ syncStopped }) => syncStopped));
  /**
   * Compares the loaded data, not the draft, so choosing another account doesn't change it before
   * new data arrives. An account that stopped syncing still counts as present.
   */
  protected readonly is_payer_gone = computed(
    () => !this.data().accounts.some(({ id }) => id === this.data().financialAccountId),
  );
  protected readonly now = computed(() => ReferenceNow(ReadAppClock(this.data().appClockDate)));
  protected readonly settings = draft({
    start: () => {
      const { autopayOptIn, autopayDay, autopayAmountType, financialAccountId } = this.data();
      const { values } = this.days();
      // The form works with text, so the stored number is compared as text. A stored day 31 that
      // isn't among the offered values falls back to the first of them, or to an empty string if
      // there are none.
      const day = values.find((value) => value === String(autopayDay)) ?? values[0] ?? '';
      return { autopayOptIn, autopayDay: day, autopayAmountType, financialAccountId };
    },
    // Autopay would pay nothing.
    check: ({ autopayOptIn }) => ({ financialAccountId: autopayOptIn ? this.payer_problem() : '' }),
    send: async (settings, once): Promise<object> => {
      // The account is taken out because it has an action of its own, and the day because it has
      // to become a number again. If just the day changed to '15', the account request is skipped
      // and the data is { autopayDay: 15 }.
      const { financialAccountId, autopayDay, ...changes } = changedFields(this.settings.before(), settings);
      if (financialAccountId) {
        const action = 'creditaccount/ChooseAccount';
        // Awaited before the other settings are sent, so if this throws, they aren't sent either.
        await API.fetchV3({ method: 'POST', action, data: { financialAccountId }, events: false, ...once });
      }
      const data = { ...changes, ...(autopayDay && { autopayDay: Number(autopayDay) }) };
      const action = 'creditaccount/UpdateAutopaySettings';
      return API.fetchV3({ method: 'POST', action, data, events: false, ...once });
    },
    says: () => ['your settings for payments', 'were saved'],
  });
  /** The id of the account that pays is empty if it is gone. */
  protected readonly payer_problem = computed((): string =>
    this.settings().financialAccountId || !this.payers().length
      ? ''
      : 'The checking account you paid from is no longer synced. Please choose another one.',
  );

  private readonly _dialog = dialogHost();
  protected readonly actions = new PaymentActions(() => this._dialog);
  private readonly _page = inject(CurrentPage);
  /**
   * The value being asked about while the confirmation is open, otherwise null. It prevents a
   * second dialog from opening on top.
   */
  private _pending_autopay: boolean | null = null;

  /** The switch only moves after the member has confirmed. */
  protected async ChangeAutopay(value: boolean): Promise<void> {
    const { autopayOptIn } = this.settings();
    // With a charged-off account, autopay can be turned on but not off.
    if (this.is_charged_off() && autopayOptIn && !value) return;
    if (value === autopayOptIn || this._pending_autopay !== null) return;
    this._pending_autopay = value;
    const confirmed = await this._dialog.Ask(CreditBuilderBillAdded, {
      title: 'Confirmation',
      content: value
        ? 'Enabling autopay will schedule payments based on your selected settings. Are you sure you want to enable Autopay?'
        : 'Disabling autopay will stop scheduled automatic payments. Are you sure you want to disable Autopay?',
      button: value ? 'Enable' : 'Disable',
      button_cancel: 'Cancel',
      is_confirm: true,
      confirm_blue_btn: true,
    });
    // Changes just the draft. The service learns of it in `SaveSettings`.
    if (confirmed) this.settings.patch({ autopayOptIn: value });
    // Cleared after a yes and after a no, because the switch would otherwise ignore later taps.
    this._pending_autopay = null;
  }

  protected async SaveSettings(): Promise<void> {
    // Saving waits while a scheduled payment is being canceled.
    if (this.actions.canceling_payment_id()) return;
    if (!isOnOwnAccount()) return ShowAuthorizationError();
    if (await this.settings.send()) this.onBack();
  }

  protected async LinkAccount(account?: CheckingAccount): Promise<void> {
    if (!isOnOwnAccount()) return ShowAuthorizationError();
    // Given an account, this repairs its link. Otherwise `from` is undefined, spreading it adds
    // nothing, and a new bank account is linked.
    const from = account && { budgetingId: account.id, tradelineLogicalId: account.tradeLineLogicalId };
    const options = { fix: !!account, returnTo: '/credit-builder/autopay-settings' };
    if (await openLinking(this._dialog, { ...from, qfLoanType: 'Bank Account' }, options))
      await loadFromTop(() => this.DataRetry());
  }

  protected onBack(): void {
    this._page.Back();
  }
}

export const RoutePageModule = pageRoutes(CreditBuilderAutopaySettingsPage, CreditBuilderAutopaySettingsGuard);
