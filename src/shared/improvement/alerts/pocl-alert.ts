import { Component, computed, viewChild } from '@angular/core';
import type { CollectionsAccount } from '../../../../contract/programme.ts';
import { settings } from '../../core/settings';
import { ngModalDialog } from '../../overlay/modal-dialog';
import { MoneyFormat } from '../../pipes/money-format';
import { formatTotal } from '../../util/money';
import { numberToCurrency } from '../../util/numbers';
import { AlertFrame } from '../alert-frame';
import { BrainAlert } from '../brain-alert';
import { type Dismissal, DismissReasons } from '../dismiss-reasons';
import type { EventsFetch } from '../fitness-data';
import { GotIt } from './got-it';

/** The new plan isn't there at once. */
const simulation_time = 3_000;
/** Cents only where there are some. */
const dollars = (amount: number): string => numberToCurrency(amount, 2, '$', ',', '.', !Number.isInteger(amount));

/** Pay off collections, with what the member can afford each month. */
@Component({
  selector: 'pocl-alert',
  imports: [AlertFrame, GotIt, MoneyFormat, ngModalDialog],
  template: `
    <alert-frame [card]="this">
      <p>
        Quillfin considered a number of options for how you can improve your credit score. We discovered that you can
        reach a credit score of {{ content().creditScoreTo }} in {{ texttimeframe() }} by paying off the following
        collections account{{ plural() }} and responsibly managing all your financial obligations.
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
        <button class="qf-link" type="button" aria-haspopup="dialog" (click)="EditMnth()">
          {{ mnthpayment() | moneyformat: '$' }} monthly payment
        </button>
        toward {{ these() }}.
      </p>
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
            Contact the collections {{ plural() ? 'agencies' : 'agency' }} and negotiate a repayment that is in line
            with our recommendation above. Get everything in writing.
          </li>
          <li>
            @if (content().timeframe === 1) {
              Pay off {{ these() }} within the next month.
            } @else {
              Make on-time monthly payments and pay off {{ these() }} within {{ texttimeframe() }}.
            }
            For more details, see Quillfin's
            <button class="qf-link" type="button" aria-haspopup="dialog" (click)="ShowPlan()">
              Proposed Payment Plan</button
            >.
          </li>
        </ol>
      </div>
      <got-it actions [card]="this" />
    </alert-frame>
    <modal-dialog />
  `,
  styleUrl: 'alert.scss',
})
export class POCLAlert extends BrainAlert {
  private readonly _dialog = viewChild.required(ngModalDialog);

  protected readonly accounts = computed(() => this.extra().collectionsAccounts ?? []);
  protected readonly plural = computed(() => (this.accounts().length > 1 ? 's' : ''));
  protected readonly these = computed(() => (this.plural() ? 'these accounts' : 'this account'));
  protected readonly disputes = settings.disputes;
  protected readonly mnthpayment = computed(() => this.content().discretionaryMonthlyIncome ?? null);

  protected tip({ currentBalance, discountedCurrentBalance: less, monthlyPayments }: CollectionsAccount): string {
    const count = monthlyPayments.filter(Boolean).length;
    const time = `${count} ${count === 1 ? 'payment' : 'payments'}`;
    return less < currentBalance
      ? `Offer ${dollars(less)} in ${time} to settle the ${dollars(currentBalance)} that they ask for.`
      : `Pay ${dollars(currentBalance)} in ${time}.`;
  }

  override OnFeedback(answer: Dismissal): void {
    if (answer.act !== DismissReasons.EDIT_MONTHLY) return super.OnFeedback(answer);
    void this.EditMnth();
  }

  protected async EditMnth(): Promise<void> {
    const { UpdateMonthly } = await import('./update-monthly');
    const changed = await this._dialog().Ask(UpdateMonthly, { payment: this.mnthpayment() });
    if (changed) await this._Reload();
  }

  protected async ShowPlan(): Promise<void> {
    const { ProposedPlan } = await import('./proposed-plan');
    const payment = formatTotal(Math.round((this.mnthpayment() ?? 0) * 100));
    this._dialog().Open(ProposedPlan, { accounts: this.accounts(), timeframe: this.content().timeframe, payment });
  }

  protected override async EventsFetch(): ReturnType<typeof EventsFetch> {
    await new Promise((resolve) => setTimeout(resolve, simulation_time));
    return super.EventsFetch();
  }
}
