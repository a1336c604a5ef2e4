/*
 * Shows a payoff plan for collections accounts, based on a monthly amount that the member can
 * change. Changing it opens a dialog that saves through the payoff simulation; the alert then
 * reloads, and the new amount is compared with the entered one to see whether it was kept.
 * Fetching is delayed to give the simulation time to finish. The full month-by-month plan opens in
 * a dialog of its own.
 */
import { Component, computed, signal } from '@angular/core';
import { settings } from '../../core/settings';
import { pageParts } from '../../forms/page-parts';
import { dialogHost } from '../../overlay/modal-dialog';
import { MoneyFormat } from '../../pipes/money-format';
import { cents, formatShort, formatTotal } from '../../util/money';
import { wait } from '../../util/turns';
import { RunPayoffSimulation } from '../alert-calls';
import { AlertFrame } from '../alert-frame';
import { BrainAlert } from '../brain-alert';
import { type Dismissal, DismissReasons } from '../dismiss-reasons';
import type { EventsFetch } from '../fitness-data';
import { GotIt } from './got-it';
import { repaymentTip } from './payment-plan';

/** How long the service needs for the new plan, in milliseconds. */
const simulation_time = 3_000;

/** Suggests paying off collections with the amount that the member can afford each month. */
@Component({
  selector: 'pocl-alert',
  imports: [AlertFrame, GotIt, MoneyFormat, pageParts],
  template: `
    <alert-frame [card]="this">
      <p>
        Quillfin considered a number of options for how you can improve your credit score. We discovered that you can
        reach a credit score of {{ content().creditScoreTo }} {{ when() }} by paying off the following
        {{ plural() && accounts().length }} collections account{{ plural() }} and responsibly managing all your
        financial obligations.
      </p>
      <table>
        <thead>
          <tr>
            <th scope="col">Collection Agency</th>
            <th scope="col">Repayment Recommendation</th>
          </tr>
        </thead>
        <tbody>
          @for (account of accounts(); track account.tradelineLogicalId) {
            <tr>
              <td>{{ account.creditorName }}</td>
              <td>{{ tip(account) }}</td>
            </tr>
          }
        </tbody>
      </table>
      <p>
        Quillfin's estimate assumes that you can make a
        @if (may_answer()) {
          <button class="qf-link" type="button" aria-haspopup="dialog" (click)="EditMnth()">
            {{ mnthpayment() | moneyformat: '$' }} monthly payment
          </button>
        } @else {
          {{ mnthpayment() | moneyformat: '$' }} monthly payment
        }
        toward {{ plural() ? 'these accounts' : 'this account' }}.
      </p>
      @if (unlikely(); as text) {
        <p class="qf-banner" role="status"><span [cleanHTML]="text"></span></p>
      }
      <div>
        <h4>Your Proposed Plan</h4>
        <ol>
          <li>
            Confirm that the information related to the above collections account{{ plural() }} is accurate. If not,
            <a class="qf-link" target="_blank" rel="noopener" [href]="disputes"
              >dispute {{ plural() ? 'them' : 'it' }} directly with TransUnion®</a
            >.
          </li>
          <li>
            Ensure that you can comfortably afford {{ mnthpayment() | moneyformat: '$' }} in monthly payments towards
            your collections account{{ plural() }}.
            @if (may_answer()) {
              If not,
              <button class="qf-link" type="button" aria-haspopup="dialog" (click)="EditMnth()">edit this amount</button
              >.
            }
          </li>
          <li>
            Contact the collections {{ plural() ? 'agencies' : 'agency' }} and negotiate repayment plans that are in
            line with our recommendations above. Get everything in writing.
          </li>
          <li>
            @if (content().timeframe === 1) {
              Pay off {{ these() }} within the next month.
            } @else {
              Make on-time monthly payments and pay off {{ these() }} within {{ texttimeframe() }}.
            }
            For more details, see Quillfin's
            <button class="qf-link" type="button" aria-haspopup="dialog" (click)="ShowPlan()">
              Proposed Payment Plan
            </button>
          </li>
        </ol>
      </div>
      <got-it actions label="I'm Paying" [card]="this" />
    </alert-frame>
  `,
  styleUrl: 'alert.scss',
})
export class POCLAlert extends BrainAlert {
  private readonly _dialog = dialogHost();

  /**
   * An alert without collections accounts gives an empty list, which keeps the table, the plural
   * and the plan dialog free of null checks.
   */
  protected readonly accounts = computed(() => this.extra().collectionsAccounts ?? []);
  /**
   * Serves as both a suffix and a flag: 's' is truthy and the empty text is falsy. With three
   * accounts the template reads "3 collections accounts"; with one it leaves out the number and
   * reads "collections account".
   */
  protected readonly plural = computed(() => (this.accounts().length > 1 ? 's' : ''));
  protected readonly these = computed(() => (this.plural() ? 'these accounts' : 'this account'));
  protected readonly disputes = settings.disputes;
  /**
   * Turns a missing amount into null, which the dialog and the money pipe receive as it is.
   * ShowPlan puts 0 in its place before formatting.
   */
  protected readonly mnthpayment = computed(() => this.content().discretionaryMonthlyIncome ?? null);

  /** The answer to an amount that is too small. */
  protected readonly unlikely = signal('');

  /**
   * Suggests a negotiation when the discounted balance differs from the current one. If there is
   * no discount, if it is 0, or if both amounts look the same once formatted, the advice is to pay
   * the current balance. The number of monthly payments gives the term: one payment reads "within
   * the next month", six read as six months.
   */
  protected readonly tip = repaymentTip;

  /**
   * Looks up the PAYING dismissal so that its reason is sent with the confirmation. Without such a
   * dismissal the reason is undefined and the confirmation still goes out.
   */
  override GotIt(): Promise<void> {
    const paying = this.dismissals().find(({ act }) => act === DismissReasons.PAYING);
    return this._Confirm({ userAction: 'Feedback', reason: paying?.reason }, 'Thanks for letting us know!');
  }

  /**
   * One of the offered answers is not feedback but a wish to change the amount, so it opens the
   * dialog. The others take the inherited path.
   */
  override OnFeedback(answer: Dismissal): void {
    if (answer.act !== DismissReasons.EDIT_MONTHLY) return super.OnFeedback(answer);
    // The method returns nothing, so the dialog runs on its own and the caller does not wait for
    // it.
    void this.EditMnth();
  }

  /**
   * Loads the dialog on demand, asks for an amount, and then checks whether the reloaded alert
   * took it over. The dialog starts from the present amount and gets RunPayoffSimulation as its
   * save function.
   */
  protected async EditMnth(): Promise<void> {
    const { AmountOv } = await import('../../settings/amount-ov');
    const payment = await this._dialog.Ask(AmountOv, {
      title: 'How much can you comfortably afford to pay toward your collections account(s)?',
      label: 'Each month',
      amount: this.mnthpayment(),
      max: 100_000,
      button: 'Submit',
      save: RunPayoffSimulation,
    });
    // Null means that there is no new amount: nothing is reloaded, and an earlier message stays on
    // the screen.
    if (payment === null) return;
    // Cleared before the reload, so that a message about the previous amount does not stay up
    // while the new one is being worked out.
    this.unlikely.set('');
    // The service keeps only an amount that helps.
    if (!(await this._Reload()) || this.mnthpayment() === payment) return;
    // Reached when the reload succeeded but the amount still differs from the one entered. For
    // example, if 50 was entered and the reloaded alert still says 120, the message names 50. A
    // failed reload proves nothing about the amount, so it ends without this message.
    this.unlikely.set(
      `Unfortunately, a ${formatShort(cents(payment))} monthly payment is unlikely to help your credit score. Quillfin still recommends paying off your collections account(s) to avoid <a href="/edu/credit-cards-collections-lawsuits/25550">possible legal trouble</a>.`,
    );
  }

  /**
   * Passes the present values and not the signals, so an open dialog keeps the plan it was opened
   * with. The payment is formatted here because the dialog prints it as plain text.
   */
  protected async ShowPlan(): Promise<void> {
    const { ProposedPlan } = await import('./proposed-plan');
    const payment = formatTotal(cents(this.mnthpayment() ?? 0));
    this._dialog.Open(ProposedPlan, { accounts: this.accounts(), timeframe: this.content().timeframe, payment });
  }

  /**
   * Delays every fetch of this alert, not just the one after an edit. Without the wait a reload
   * could bring back the old amount, and EditMnth would then wrongly report that the new one does
   * not help.
   */
  protected override async EventsFetch(): ReturnType<typeof EventsFetch> {
    await wait(simulation_time);
    return super.EventsFetch();
  }
}
