import { Component, computed, inject, viewChild } from '@angular/core';
import type { AutopayAmountType, CheckingAccount, PaymentPage } from '../../../../contract/credit-builder.ts';
import { openLinking } from '../../../shared/accounts/open-linking';
import { API } from '../../../shared/api/api';
import { change } from '../../../shared/change/change';
import { Busy } from '../../../shared/directives/busy';
import { DropDown } from '../../../shared/forms/dropdown/dropdown';
import { focusWrong } from '../../../shared/forms/focus-wrong';
import { formValue } from '../../../shared/forms/form-value';
import { RadioGroup } from '../../../shared/forms/toggles/radio-group';
import { Toggle } from '../../../shared/forms/toggles/toggle';
import { askBeforeLeaving } from '../../../shared/overlay/ask-before-leaving';
import { ngModalDialog } from '../../../shared/overlay/modal-dialog';
import { CurrentPage } from '../../../shared/page/current-page';
import { PageHead } from '../../../shared/page/page-head';
import { pageRoutes } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { isOnOwnAccount } from '../../../shared/session/user-session';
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
  imports: [Busy, CheckingAccounts, DropDown, ngModalDialog, PageHead, RadioGroup, ScheduledPayments, Toggle],
  templateUrl: 'credit-builder-autopay-settings.html',
  styleUrls: ['forms.scss', 'tabs.scss', 'credit-builder-payment.scss'],
})
export class CreditBuilderAutopaySettingsPage extends VelmoraPage<PaymentPage> {
  protected readonly is_own = isOnOwnAccount();
  protected readonly types: [AutopayAmountType, string][] = [
    ['AMOUNT_DUE', 'Minimum amount due'],
    ['STATEMENT_BALANCE', 'Statement balance'],
    ['CURRENT_BALANCE', 'Current balance'],
  ];

  protected readonly auto_pay = formValue(() => this.data().autopayOptIn);
  protected readonly selectedDay = formValue(() => {
    const { values } = this.days();
    return values.find((day) => day === String(this.data().autopayDay)) ?? values[0] ?? '';
  });
  protected readonly amountType = formValue(() => this.data().autopayAmountType);
  /** The id of the checking account that pays; empty if it is gone. */
  protected readonly payer = formValue(() => this.data().financialAccountId);

  protected readonly days = computed(() => AutopayDayValues(this.data().autopayDays));
  protected readonly is_charged_off = computed(() => this.data().accountStatus === 'CHARGED_OFF');
  protected readonly payers = computed(() =>
    this.data()
      .accounts.filter(({ syncStopped }) => !syncStopped)
      .map(({ id, display_name }) => [id, display_name] as const),
  );
  protected readonly stopped = computed(() => this.data().accounts.filter(({ syncStopped }) => syncStopped));
  protected readonly is_payer_gone = computed(
    () => !this.data().accounts.some(({ id }) => id === this.data().financialAccountId),
  );
  protected readonly now = computed(() => ReferenceNow(ReadAppClock(this.data().appClockDate)));
  protected readonly settings = change({
    send: async (_: object, once) => {
      const financialAccountId = this.payer();
      if (this.payer.changed()) {
        const action = 'creditaccount/ChooseAccount';
        await API.fetchV3({ method: 'POST', action, data: { financialAccountId }, events: false, ...once });
      }
      const data = {
        ...(this.auto_pay.changed() && { autopayOptIn: this.auto_pay() }),
        ...(this.selectedDay.changed() && { autopayDay: Number(this.selectedDay()) }),
        ...(this.amountType.changed() && { autopayAmountType: this.amountType() }),
      };
      const action = 'creditaccount/UpdateAutopaySettings';
      return API.fetchV3({ method: 'POST', action, data, events: false, ...once });
    },
    says: () => ['your settings for payments', 'were saved'],
  });

  private readonly _linking = viewChild.required<ngModalDialog>('linking');
  private readonly _confirmation = viewChild.required<ngModalDialog>('confirmation');
  protected readonly actions = new PaymentActions(() => this._confirmation());
  private readonly _page = inject(CurrentPage);
  private readonly _focusWrong = focusWrong();
  private _pending_autopay: boolean | null = null;
  private readonly _fields = [this.auto_pay, this.selectedDay, this.amountType, this.payer];

  constructor() {
    super();
    askBeforeLeaving({
      now: () => JSON.stringify(this._fields.map((field) => field())),
      saved: () => JSON.stringify(this._fields.map((field) => field.before())),
      is_saving: this.settings.busy,
    });
  }

  /** The switch only moves after the member has confirmed. */
  protected async ChangeAutopay(value: boolean): Promise<void> {
    if (this.is_charged_off() && this.auto_pay() && !value) return;
    if (value === this.auto_pay() || this._pending_autopay !== null) return;
    this._pending_autopay = value;
    const confirmed = await this._confirmation().Ask(CreditBuilderBillAdded, {
      title: 'Confirmation',
      content: value
        ? 'Enabling autopay will schedule payments based on your selected settings. Are you sure you want to enable Autopay?'
        : 'Disabling autopay will stop scheduled automatic payments. Are you sure you want to disable Autopay?',
      button: value ? 'Enable' : 'Disable',
      button_cancel: 'Cancel',
      is_confirm: true,
      confirm_blue_btn: true,
    });
    if (confirmed) this.auto_pay.set(value);
    this._pending_autopay = null;
  }

  protected async SaveSettings(): Promise<void> {
    if (this.actions.canceling_payment_id()) return;
    if (!isOnOwnAccount()) return ShowAuthorizationError();
    // Autopay would pay nothing. The page already asks for the account.
    if (this.auto_pay() && !this.payer() && this.payers().length) return this._focusWrong();
    if (!(await this.settings.run({}))) return;
    for (const field of this._fields) field.saved();
    this.onBack();
  }

  protected async LinkAccount(account?: CheckingAccount): Promise<void> {
    if (!isOnOwnAccount()) return ShowAuthorizationError();
    const from = account && { budgetingId: account.id, tradelineLogicalId: account.tradeLineLogicalId };
    const options = { fix: !!account, returnTo: '/credit-builder/autopay-settings' };
    if (await openLinking(this._linking(), { ...from, qfLoanType: 'Bank Account' }, options))
      await loadFromTop(() => this.DataRetry());
  }

  protected onBack(): void {
    this._page.Back();
  }
}

export const RoutePageModule = pageRoutes(CreditBuilderAutopaySettingsPage, CreditBuilderAutopaySettingsGuard);
