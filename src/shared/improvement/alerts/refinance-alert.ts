import { Component, computed } from '@angular/core';
import { MoneyFormat } from '../../pipes/money-format';
import { AdPixelViewDirective } from '../../pixels/ad-pixel-view';
import { AlertFrame } from '../alert-frame';
import { BrainAlert } from '../brain-alert';

/** A loan that costs less with another lender. */
@Component({
  selector: 'refinance-alert',
  imports: [AdPixelViewDirective, AlertFrame, MoneyFormat],
  template: `
    <alert-frame [card]="this">
      <table>
        <thead>
          <tr>
            <td></td>
            @for (loan of loans(); track $index) {
              <th scope="col">{{ loan.lender }}</th>
            }
          </tr>
        </thead>
        <tbody>
          <tr>
            <th scope="row">APR</th>
            @for (loan of loans(); track $index) {
              <td>{{ loan.apr }}%</td>
            }
          </tr>
          <tr>
            <th scope="row">Each month</th>
            @for (loan of loans(); track $index) {
              <td>{{ loan.monthlyPayment | moneyformat: '$' : 2 : '' : false : true }}</td>
            }
          </tr>
          <tr>
            <th scope="row">Months</th>
            @for (loan of loans(); track $index) {
              <td>{{ loan.months }}</td>
            }
          </tr>
        </tbody>
      </table>
      <p class="qf-caption qf-muted">
        This is an advertisement: {{ extra().newLoan?.lender }} may pay us when you apply. The savings are over the rest
        of the loan.
      </p>
      <div actions ad-pixel #ad="adPixel" [addl-queries]="{ adview_alert_uuid: braindata().uuid }">
        <a
          class="blue-brds"
          target="_blank"
          rel="noopener"
          [href]="extra().applylink"
          (click)="ad.TriggerClickPixel({ should_return: true })"
          >Apply Now</a
        >
      </div>
    </alert-frame>
  `,
  styles: `
    thead td {
      border: 0;
    }
    tbody th {
      padding: 12px 12px 12px 0;
      border-top: 1px solid var(--qf-line);
      font-size: inherit;
    }
    .blue-brds {
      display: inline-flex;
      align-items: center;
      text-decoration: none;
    }
  `,
  styleUrl: 'alert.scss',
})
export class RefinanceAlert extends BrainAlert {
  /** The member's own first. */
  protected readonly loans = computed(() =>
    [this.extra().currentLoan, this.extra().newLoan].flatMap((loan) => loan ?? []),
  );
}
