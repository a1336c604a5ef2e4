/*
 * Presents the credit account with its balance, statement and activity, and leads to the pages and
 * dialogs for managing it. Everything shown derives from the data input, so after a change the tab
 * asks the current page to load its data again instead of editing it here. Opening and closing an
 * account are refused with a message on a shared account. Cancelling payments is left to
 * PaymentActions, whose state the activity list uses to mark the row in progress.
 */
import { Component, computed, inject, input, output, signal } from '@angular/core';
import right from '@phosphor-icons/core/regular/caret-right.svg';
import files from '@phosphor-icons/core/regular/files.svg';
import standing from '@phosphor-icons/core/regular/seal-check.svg';
import type {
  ClosedCreditAccount,
  CreditAccountPage,
  CreditStatement,
  StatementTransaction,
} from '../../../../contract/credit-builder.ts';
import { addressOf, navigateTo } from '../../../shared/core/navigate';
import { pageParts } from '../../../shared/forms/page-parts';
import type { ngModalDialog } from '../../../shared/overlay/modal-dialog';
import { CurrentPage } from '../../../shared/page/current-page';
import { DateToText } from '../../../shared/util/dates';
import { cents } from '../../../shared/util/money';
import { counted, toNumber } from '../../../shared/util/numbers';
import { isOnOwnAccount } from '../../../shared/session/user-session';
import { ShowAuthorizationError } from './access';
import { CreditActivity } from './credit-activity';
import { HowItWorks } from './how-it-works';
import { deciphered, PaymentActions } from './payment-actions';
import { GetPaymentStatusText, paymentLines } from './statements';

/** The Quillfin Credit Account: its current state, or an explanation for members without one. */
@Component({
  selector: 'credit-account-tab',
  imports: [CreditActivity, HowItWorks, pageParts],
  templateUrl: 'credit-account-tab.html',
  styleUrl: 'tabs.scss',
  host: { class: 'qf-group' },
})
export class CreditAccountTab {
  /** null if the data couldn't be loaded. */
  readonly data = input.required<CreditAccountPage | null>();
  /**
   * Members on the free plan are sent to the premium offer instead of the confirmation, unless
   * they owe something.
   */
  readonly basic_user = input(false);
  /** The place where dialogs open. */
  readonly confirmation = input.required<ngModalDialog>();
  /** A member on the free plan wants to open an account. */
  readonly premium = output<string>();

  protected readonly is_own = isOnOwnAccount();
  protected readonly right = right;
  protected readonly files = files;
  protected readonly standing = standing;
  protected readonly steps = [
    'Get the Quillfin Credit Account with a starting credit limit of $500.',
    'Keep your account in good standing.',
    'Quillfin reports your monthly status to TransUnion. Build your credit faster.',
  ];

  /**
   * Null both when loading failed and when there is no such data, so the values derived from it
   * need their own fallbacks.
   */
  protected readonly creditAccountMainPageData = computed(() => this.data()?.creditAccountMainPageData ?? null);
  protected readonly closedAccounts = computed(() => this.data()?.closedAccounts ?? []);
  protected readonly selectedStatement = computed(() => this.data()?.selectedStatement ?? null);
  /**
   * Without a statement, an empty object stands in, so that paymentLines can still read its
   * fields.
   */
  protected readonly nextPaymentsDateStr = computed(() => paymentLines(this.selectedStatement() ?? {}));
  /** Next payments are usually listed with the due date. Without a due date, they are listed here. */
  protected readonly show_next_payments_below_min_due = computed(
    () => !this.creditAccountMainPageData()?.paymentDueDateStr,
  );
  protected readonly GetPaymentStatusText = computed(() => GetPaymentStatusText(this.selectedStatement()));
  protected readonly owes = computed(() => toNumber(this.creditAccountMainPageData()?.currentBalanceStr) > 0);
  protected readonly used = computed(() => {
    const { currentBalanceStr, creditLimitStr } = this.creditAccountMainPageData() ?? {};
    // The used share of the limit, kept between 0 and 1: $125 of $500 gives 0.25, $620 of $500
    // gives 1, and a negative balance gives 0. If either text has no number, or both are zero, the
    // division yields NaN, which the last step turns into 0.
    return Math.min(1, Math.max(0, toNumber(currentBalanceStr) / toNumber(creditLimitStr))) || 0;
  });

  /**
   * Passed as a function because a required input has no value yet while the component is being
   * constructed.
   */
  private readonly _actions = new PaymentActions(() => this.confirmation());
  private readonly _current = inject(CurrentPage);
  protected readonly canceling_payment_id = this._actions.canceling_payment_id;
  protected readonly data_loading = signal(false);

  /**
   * Turns a formatted amount into a number first, since the shared function of the same name
   * expects one.
   */
  protected readonly cents = (text: string): number => cents(toNumber(text));
  protected readonly counted = counted;
  protected readonly getDateFormat = (date: string): string => DateToText(date, { shortM: true });
  protected readonly GetStatementEndDate = ({ periodEndDate }: CreditStatement): string => periodEndDate;

  protected async DataRetry(): Promise<void> {
    // A second click during a running reload is ignored.
    if (this.data_loading()) return;
    this.data_loading.set(true);
    await this._current.DataRetry();
    this.data_loading.set(false);
  }

  protected GoToConfirmAccount(): void {
    // Checked again at the click, whatever the template shows.
    if (!isOnOwnAccount()) return ShowAuthorizationError();
    const balance = toNumber(this.creditAccountMainPageData()?.currentBalanceStr);
    // Written as a negation so that a balance that can't be read counts as nothing owed, just like
    // zero. A free member who owes $20 goes on to the confirmation page, one who owes nothing gets
    // the offer.
    if (this.basic_user() && !(balance > 0)) return this.premium.emit('get-started-building-credit');
    navigateTo('/credit-builder/confirm-account');
  }

  protected async GoToCreditAccountStatements(): Promise<void> {
    const { creditAccountMainPageData, creditAccount } = this.data() ?? {};
    // The id from the main page data can be used directly. The one in creditAccount has to be
    // deciphered first, so it is only the second choice.
    const id =
      creditAccountMainPageData?.accountPublicId ||
      (creditAccount?.accountPublicId && (await deciphered(creditAccount.accountPublicId)));
    // Without an id from either source, the click has no effect.
    if (id) navigateTo(addressOf`/credit-builder/credit-account/${id}`);
  }

  protected GoToPreviousAccountStatements({ accountPublicId }: ClosedCreditAccount): void {
    navigateTo(addressOf`/credit-builder/closed-credit-account/${accountPublicId}`);
  }

  protected GoToPayment(): void {
    navigateTo('/credit-builder/payment');
  }

  protected GoToStore(): void {
    navigateTo('/store');
  }

  protected async CancelScheduledPayment(row: StatementTransaction): Promise<void> {
    // The data is loaded again only if the payment was really cancelled; otherwise the list is
    // still right.
    if (await this._actions.Cancel(row)) await this._current.DataRetry();
  }

  protected async CloseAccount(): Promise<void> {
    if (!isOnOwnAccount()) return ShowAuthorizationError();
    // The code of the dialog is loaded only when somebody wants to close the account.
    const { CreditBuilderCloseAccount } = await import('./close-account-ov');
    const { currentBalanceStr = '' } = this.creditAccountMainPageData() ?? {};
    const result = await this.confirmation().Ask(CreditBuilderCloseAccount, { currentBalanceStr });
    // Any other result reloads the data, even if the member kept the account, because the dialog
    // may also have been dismissed after a successful closing.
    if (result === 'payment') this.GoToPayment();
    else await this._current.DataRetry();
  }
}
