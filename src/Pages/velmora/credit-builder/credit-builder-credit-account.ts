/*
 * Shows one monthly statement of the credit account at a time and lets the member download it,
 * cancel a scheduled payment or go on to the payment page. What is shown follows from the page's
 * data through computed signals: the statement dates feed the selection, the selection picks a
 * statement, and that statement decides the transactions and facts. The selection is kept as a
 * date, not as an object, so it can outlive a reload. A cancelled payment loads the data again,
 * and the new values run through the same chain.
 */
import { Component, computed, inject, linkedSignal, signal } from '@angular/core';
import download from '@phosphor-icons/core/regular/download-simple.svg';
import type { CreditAccountStatements, StatementTransaction } from '../../../../contract/credit-builder.ts';
import { navigateTo } from '../../../shared/core/navigate';
import { pageParts } from '../../../shared/forms/page-parts';
import { dialogHost } from '../../../shared/overlay/modal-dialog';
import { Toast } from '../../../shared/overlay/toast';
import { pageRoutes } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { isOnOwnAccount } from '../../../shared/session/user-session';
import { isNativeApp } from '../../../shared/util/platform';
import { CreditActivity } from './credit-activity';
import { downloadStatement } from './download';
import { PaymentActions } from './payment-actions';
import { type Fact, StatementFacts } from './statement-facts';
import { GetSelectedPeriod, GetShortStatementMonth, paymentLines, ShouldShowPaymentDates } from './statements';
import { StatementsGuard } from './statements-guard';

/** The monthly statements of the credit account, one at a time. */
@Component({
  selector: 'credit-builder-credit-account-page',
  imports: [CreditActivity, pageParts, StatementFacts],
  templateUrl: 'credit-builder-credit-account.html',
  styleUrls: ['tabs.scss', 'credit-builder-payment.scss'],
})
export class CreditBuilderCreditAccountPage extends VelmoraPage<CreditAccountStatements> {
  protected readonly is_own = isOnOwnAccount();
  protected readonly download = download;

  protected readonly statements = computed(() => this.data().statements);
  protected readonly typeLabels = computed(() => this.statements().map(GetShortStatementMonth));
  protected readonly typeValues = computed(() => this.statements().map(({ statementDate }) => statementDate));
  /** The selected statement. At first, it is the latest. */
  protected readonly typeSelected = linkedSignal<readonly string[], string>({
    source: this.typeValues,
    // Runs again when the data changes. A chosen date stays if the new list still has it;
    // otherwise the first date is taken. With February selected, a reload that adds April on top
    // leaves February selected.
    computation: (dates, before) => (before && dates.includes(before.value) ? before.value : (dates[0] ?? '')),
  });
  protected readonly selectedStatement = computed(
    () => this.statements().find(({ statementDate }) => statementDate === this.typeSelected()) ?? null,
  );
  /** True for the oldest statement, which has no previous one. */
  protected readonly isSingleStatement = computed(
    () => !!this.selectedStatement() && this.selectedStatement() === this.statements().at(-1),
  );
  /** The transactions of the selected statement. If there are no statements yet, these are all transactions. */
  protected readonly selectedStatementTransactions = computed(() => {
    // With no statements, the first date is undefined, so `newest` is false.
    const selected = this.selectedStatement()?.statementDate ?? '';
    // Transactions after the latest statement belong to no statement yet. They are listed with the latest one, where
    // scheduled payments can be cancelled.
    const newest = selected === this.typeValues()[0];
    // With statements for March and February, March lists its own rows and those without a
    // statement date, while February lists only its own.
    return this.data().transactions.filter(
      ({ statementDate }) => statementDate === selected || (newest && !statementDate),
    );
  });
  /**
   * Inside the arrow function, the bare name is the imported function; the signal of the same name
   * is reached only through `this`.
   */
  protected readonly ShouldShowPaymentDates = computed(() =>
    ShouldShowPaymentDates(this.selectedStatement() ?? {}, this.data().creditAccountMainPageData.currentBalanceStr),
  );

  protected readonly facts = computed<Fact[]>(() => {
    const account = this.data().creditAccountMainPageData;
    const statement = this.selectedStatement();
    if (!statement) return [{ label: 'Credit Limit', value: account.creditLimitStr }];
    // A closed account gets no payment lines, whatever the statement says.
    const lines = account.accountStatus === 'CLOSED' ? [] : paymentLines(statement);
    // The statement's own due date wins. The account's date stands in only while payment dates
    // should be shown at all.
    const due = statement.paymentDueDateStr || (this.ShouldShowPaymentDates() ? account.paymentDueDateStr : '');
    // The due date row appears if there is a date or at least one payment line. With lines but no
    // date it shows a dash, and with neither it is left out.
    return [
      this.isSingleStatement()
        ? { label: 'Opened Date', value: statement.periodStartDate || statement.statementDateStr }
        : { label: 'Period', value: GetSelectedPeriod(statement) },
      { label: 'Status', value: statement.inGoodStanding ? 'In good standing' : 'Past due' },
      { label: 'Credit Limit', value: statement.creditLimitStr || account.creditLimitStr },
      { label: 'Minimum Amount Due', value: statement.minimumAmountDueStr || account.currentMinAmountDueStr },
      ...(due || lines.length ? [{ label: 'Payment Due Date', value: due || '—', lines }] : []),
    ];
  });

  private readonly _dialog = dialogHost();
  /**
   * Must stay above the next field, which reads from it while the page is being created.
   */
  private readonly _actions = new PaymentActions(() => this._dialog);
  protected readonly canceling_payment_id = this._actions.canceling_payment_id;
  /**
   * Also the lock that keeps a second download from starting while one is running.
   */
  protected readonly downloading_statement = signal(false);
  private readonly _toast = inject(Toast);

  protected SelectStatement(value: string): void {
    this.typeSelected.set(value);
  }

  protected async CancelScheduledPayment(row: StatementTransaction): Promise<void> {
    if (await this._actions.Cancel(row)) await this.DataRetry();
  }

  protected async DownloadStatement(): Promise<void> {
    const { accountPublicId } = this.data().creditAccountMainPageData;
    // Read before the request starts, so choosing another statement meanwhile doesn't change which
    // one is saved.
    const date = this.selectedStatement()?.statementDate;
    if (this.downloading_statement() || !date) return;
    this.downloading_statement.set(true);
    // Failures come back as a text and are not thrown, so the flag is cleared on the next line
    // without a `finally`.
    const saved = await downloadStatement(accountPublicId, date);
    this.downloading_statement.set(false);
    // Compares with `true` because a reason for failure is a text, and a text that isn't empty
    // would also count as true. An empty reason leads to the general message.
    void this._toast.Show(
      saved === true
        ? `Statement downloaded.${isNativeApp() ? '' : ' Please check your Download folder.'}`
        : saved || 'The statement could not be downloaded. Please try again.',
    );
  }

  protected GoToPayment(): void {
    navigateTo('/credit-builder/payment');
  }
}

export const RoutePageModule = pageRoutes(CreditBuilderCreditAccountPage, StatementsGuard);
