import { Component, computed, inject, linkedSignal, signal, viewChild } from '@angular/core';
import { MatButton } from '@angular/material/button';
import type { AutopayAmountType, PaymentPage, ScheduledPayment } from '../../../../contract/credit-builder.ts';
import { API, HttpFailure } from '../../../shared/api/api';
import { accepted } from '../../../shared/data/data-module';
import { DropDown } from '../../../shared/forms/dropdown/dropdown';
import { RadioGroup } from '../../../shared/forms/toggles/radio-group';
import { Toggle } from '../../../shared/forms/toggles/toggle';
import { ngModalDialog } from '../../../shared/overlay/modal-dialog';
import { CurrentPage } from '../../../shared/page/current-page';
import { PageHead } from '../../../shared/page/page-head';
import { pageRoutes } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { isUnauthorized, ShowAuthorizationError } from './access';
import { CheckingAccounts } from './checking-accounts';
import { ClearCreditAccountMainPageData } from './credit-builder-data';
import { CreditBuilderBillAdded } from './credit-builder-overlay';
import { PaymentActions } from './payment-actions';
import { AutopayDayValues, ReadAppClock, ReferenceNow } from './payment-calendar';
import { PaymentGuard } from './payment-guard';
import { ScheduledPayments } from './scheduled-payments';

export class CreditBuilderAutopaySettingsGuard extends PaymentGuard {}

/** The date and amount of automatic payments. Changes only apply when they are saved. */
@Component({
  selector: 'credit-builder-autopay-settings-page',
  imports: [CheckingAccounts, DropDown, MatButton, ngModalDialog, PageHead, RadioGroup, ScheduledPayments, Toggle],
  templateUrl: 'credit-builder-autopay-settings.html',
  styleUrls: ['forms.scss', 'tabs.scss', 'credit-builder-payment.scss'],
})
export class CreditBuilderAutopaySettingsPage extends VelmoraPage<PaymentPage> {
  protected readonly types: [AutopayAmountType, string][] = [
    ['AMOUNT_DUE', 'Minimum amount due'],
    ['STATEMENT_BALANCE', 'Statement balance'],
    ['CURRENT_BALANCE', 'Current balance'],
  ];

  // Cancelling a payment below loads new data for the page. The member's unsaved choice stays.
  protected readonly auto_pay = linkedSignal<PaymentPage, boolean>({
    source: this.data,
    computation: ({ autopayOptIn }, before) => before?.value ?? autopayOptIn,
  });
  protected readonly selectedDay = linkedSignal<PaymentPage, string>({
    source: this.data,
    computation: ({ autopayDay }, before) =>
      before?.value ?? (this.days().values.find((day) => day === String(autopayDay)) || this.days().values[0] || ''),
  });
  protected readonly amountType = linkedSignal<PaymentPage, AutopayAmountType>({
    source: this.data,
    computation: ({ autopayAmountType }, before) => before?.value ?? autopayAmountType,
  });

  protected readonly days = computed(() => AutopayDayValues(this.data().autopayDays));
  protected readonly is_charged_off = computed(() => this.data().accountStatus === 'CHARGED_OFF');
  protected readonly payer = computed(() =>
    this.data().accounts.filter(({ id }) => id === this.data().financialAccountId),
  );
  protected readonly now = computed(() => ReferenceNow(ReadAppClock(this.data().appClockDate)));
  protected readonly saving_settings = signal(false);
  protected readonly problem = signal('');

  private readonly _confirmation = viewChild.required(ngModalDialog);
  private readonly _actions = new PaymentActions(() => this._confirmation());
  protected readonly canceling_payment_id = this._actions.canceling_payment_id;
  private readonly _page = inject(CurrentPage);
  private _pending_autopay: boolean | null = null;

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
    if (this.saving_settings() || this.canceling_payment_id()) return;
    if (isUnauthorized()) return ShowAuthorizationError();
    this.saving_settings.set(true);
    this.problem.set('');
    const autopayOptIn = this.auto_pay();
    const chosen = { autopayDay: Number(this.selectedDay()), autopayAmountType: this.amountType() };
    const data = { autopayOptIn, ...(autopayOptIn && chosen) };
    try {
      const action = 'creditaccount/UpdateAutopaySettings';
      accepted(await API.fetchV3({ method: 'POST', action, data, events: false }));
      ClearCreditAccountMainPageData();
      this.onBack();
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      this.problem.set(failure.message);
    } finally {
      this.saving_settings.set(false);
    }
  }

  protected async CancelScheduledPayment(row: ScheduledPayment): Promise<void> {
    if (isUnauthorized()) return ShowAuthorizationError();
    if (await this._actions.Cancel(row)) await this.DataRetry();
  }

  protected async EnableScheduledPayment(row: ScheduledPayment): Promise<void> {
    if (isUnauthorized()) return ShowAuthorizationError();
    if (await this._actions.Enable(row)) await this.DataRetry();
  }

  protected onBack(): void {
    this._page.Back();
  }
}

export const RoutePageModule = pageRoutes(CreditBuilderAutopaySettingsPage, CreditBuilderAutopaySettingsGuard);
