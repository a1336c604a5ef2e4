/*
 * Schedules a single payment to the credit account for a chosen day. A draft holds the amount and
 * day; computed signals check the amount against the balance and move the day to one on which
 * payments are possible. The template, the error texts and the request all depend on that draft,
 * so the corrected day has to be written back into it before sending. After a payment or a newly
 * linked account, the data is loaded again.
 */
import { Component, computed, inject } from '@angular/core';
import type { CheckingAccount, PaymentPage } from '../../../../contract/credit-builder.ts';
import { openLinking } from '../../../shared/accounts/open-linking';
import { API } from '../../../shared/api/api';
import { draft } from '../../../shared/change/draft';
import { navigateTo } from '../../../shared/core/navigate';
import { pageParts } from '../../../shared/forms/page-parts';
import { dialogHost } from '../../../shared/overlay/modal-dialog';
import { Toast } from '../../../shared/overlay/toast';
import { pageRoutes } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { readDate } from '../../../shared/util/dates';
import { cents, formatMoney } from '../../../shared/util/money';
import { isOnOwnAccount } from '../../../shared/session/user-session';
import { ShowAuthorizationError } from './access';
import { isOverBalance } from './amount';
import { CheckingAccounts } from './checking-accounts';
import { loadFromTop } from './credit-builder-data';
import { PaymentActions } from './payment-actions';
import {
  ApplyCutoffToPayOnDate,
  FormatDateKey,
  GetNextValidPayOnDate,
  HolidayKeys,
  PayOnDisclosure,
  ReadAppClock,
  ReferenceNow,
} from './payment-calendar';
import { PaymentGuard } from './payment-guard';
import { ScheduledPayments } from './scheduled-payments';

/** Makes a single payment to the credit account on a chosen day. */
@Component({
  selector: 'credit-builder-payment-page',
  imports: [CheckingAccounts, pageParts, ScheduledPayments],
  templateUrl: 'credit-builder-payment.html',
  styleUrls: ['forms.scss', 'tabs.scss', 'credit-builder-payment.scss'],
})
export class CreditBuilderPaymentPage extends VelmoraPage<PaymentPage> {
  /**
   * Read once, for display. The actions below ask again at the moment they run.
   */
  protected readonly is_own = isOnOwnAccount();
  protected readonly currentBalanceDisplay = computed(() => this.data().currentBalanceStr);
  /**
   * Based on the clock value in the loaded data, so the proposed day, today's key and the
   * disclosure share one moment.
   */
  protected readonly now = computed(() => ReferenceNow(ReadAppClock(this.data().appClockDate)));
  protected readonly today = computed(() => FormatDateKey(this.now()));
  /**
   * Both steps in `_PayOn` use this same set of rules.
   */
  private readonly _rules = computed(() => ({
    holidays: HolidayKeys(this.data().upcomingHolidayDates),
    days: this.data().payDays,
  }));
  protected readonly payment = draft({
    start: () => ({ amount: null as number | null, payOn: FormatDateKey(this._PayOn(this.now())) }),
    // An empty text means that the field is fine. An amount of null or 0 asks for an entry; any
    // other amount is compared with the balance.
    check: ({ amount }) => ({
      amount: amount ? this.over_balance_error() : 'Please enter an amount, for example 25.00.',
      payOn: this.raw_payment_date() ? '' : 'Please choose today or a later day.',
    }),
    send: ({ amount, payOn }, once) => {
      // Sends the day exactly as it stands in the draft. `Pay` therefore calls `ShowPayOn` first;
      // without that, a day on which no payment is possible would go out unchanged.
      const data = { amountCents: cents(amount ?? 0), payOnDate: payOn };
      return API.fetchV3({ method: 'POST', action: 'creditaccount/SchedulePayment', data, ...once });
    },
    says: ({ amount }) => [`your payment of ${formatMoney(cents(amount ?? 0))}`, 'was scheduled'],
  });
  protected readonly over_balance_error = computed((): string =>
    isOverBalance(this.payment().amount, this.data().currentBalanceStr)
      ? `You cannot enter a payment higher than your current balance of ${this.currentBalanceDisplay()}.`
      : '',
  );
  /**
   * The day of the payment: the one in the field or, if no payments are possible on it, the next possible day. null if
   * the field is incomplete, or the member has chosen a day that is over. The day that we proposed can be over by now.
   */
  protected readonly raw_payment_date = computed((): Date | null => {
    const { payOn } = this.payment();
    const is_proposed = payOn === this.payment.before().payOn;
    // Day keys are compared as text, so their text order must match the order of days. If today is
    // 10 March, a chosen 9 March gives null and an error, but a proposed 9 March is replaced by
    // the current moment.
    const date = payOn >= this.today() ? readDate(payOn) : is_proposed ? this.now() : null;
    return date && this._PayOn(date);
  });
  protected readonly pay_on_disclosure_text = computed(() =>
    PayOnDisclosure(this.raw_payment_date(), this.now(), this._rules().holidays),
  );

  /** The account that the payment comes from; undefined if it doesn't exist anymore. */
  protected readonly payer = computed(() =>
    this.data()
      .accounts.filter(({ tradeLineUserData: { qfLoanType, qfAccountType, financialAccountUserData } }) => {
        // Ids are compared as texts, so 17 and "17" match. The result is a list with one account
        // at most, empty if none matches.
        const id = String(financialAccountUserData.budgetingId);
        return (
          qfLoanType === 'Bank Account' && qfAccountType === 'Checking' && id === String(this.data().financialAccountId)
        );
      })
      .slice(0, 1),
  );

  /**
   * Accounts that stopped syncing don't count: one stopped out of two gives true, while both
   * stopped, or no accounts, gives false.
   */
  protected readonly has_another = computed(() => this.data().accounts.some(({ syncStopped }) => !syncStopped));

  private readonly _dialog = dialogHost();
  protected readonly actions = new PaymentActions(() => this._dialog);
  private readonly _toast = inject(Toast);

  protected SetAmount(amount: number | null): void {
    this.payment.patch({ amount });
  }

  /** Shows the day of the payment in the field, once the member has left it. */
  protected ShowPayOn(): void {
    // With no valid day, the field keeps what the member entered, and the check explains what is
    // wrong.
    const date = this.raw_payment_date();
    if (date) this.payment.patch({ payOn: FormatDateKey(date) });
  }

  /**
   * The order matters: the day is corrected before sending, and without an answer the draft stays
   * as it is, so the member can try again.
   */
  protected async Pay(): Promise<void> {
    if (!isOnOwnAccount()) return ShowAuthorizationError();
    this.ShowPayOn();
    const answer = await this.payment.send();
    if (!answer) return;
    this.payment.reset();
    // The message takes amount and day from the answer, because the draft has just been reset.
    const { payment } = answer;
    void this._toast.Show(`${formatMoney(payment.amountCents)} will be paid on ${payment.effectiveDateStr}`);
    await this.RefreshPage();
  }

  protected GoToAutopaySettings(): void {
    navigateTo('/credit-builder/autopay-settings');
  }

  protected async LinkAccount(account?: CheckingAccount): Promise<void> {
    if (!isOnOwnAccount()) return ShowAuthorizationError();
    const from = account
      ? { budgetingId: account.id, tradelineLogicalId: account.tradeLineLogicalId, qfLoanType: 'Bank Account' }
      : { qfLoanType: 'Bank Account' };
    // With an account given, its existing link is repaired; without one, a new account is linked.
    const options = { fix: !!account, returnTo: '/credit-builder/payment' };
    if (await openLinking(this._dialog, from, options)) await this.RefreshPage();
  }

  protected RefreshPage(): Promise<void> {
    return loadFromTop(() => this.DataRetry());
  }

  /**
   * Finds the next possible day first and then applies the cutoff to that result, so the cutoff
   * never sees a day that was already ruled out.
   */
  private _PayOn(date: Date): Date {
    return ApplyCutoffToPayOnDate(GetNextValidPayOnDate(date, this._rules()), this._rules());
  }
}

export const RoutePageModule = pageRoutes(CreditBuilderPaymentPage, PaymentGuard);
