/*
 * Wraps the shared offer row and fills its content with one line of text. The three inputs go
 * straight on to insurance-offer; the line itself depends on the company. One with a
 * filter_category shows a medal and that category, and one without it shows two ranks instead, for
 * a gender and for an age group.
 */
import { Component, input } from '@angular/core';
import medal from '@phosphor-icons/core/regular/medal.svg';
import type { InsuranceCompany } from '../../../contract/insurance.ts';
import { pageParts } from '../../shared/forms/page-parts';
import { InsuranceOfferItem } from '../../shared/insurance/insurance-offer';

/** One insurer: its prices, and the drivers it suits best. */
@Component({
  selector: 'insurance-card',
  imports: [InsuranceOfferItem, pageParts],
  template: `
    <insurance-offer [offer]="data()" [position]="position()" [totals]="totals()">
      <p class="qf-support">
        @if (data().filter_category; as category) {
          <span><qf-icon [src]="medal" />{{ category }}</span>
        } @else {
          <span
            ><b>#{{ data().rank_gender_num }}</b> for {{ data().rank_gender }}</span
          >
          <span
            ><b>#{{ data().rank_agegroup_num }}</b> for {{ data().rank_agegroup }}</span
          >
        }
      </p>
    </insurance-offer>
  `,
  styles: `
    p {
      display: flex;
      flex-wrap: wrap;
      gap: 4px 16px;
      margin: 12px 0 0;
    }
    span {
      display: inline-flex;
      gap: 4px;
      align-items: center;
    }
    b {
      font-weight: 680;
    }
    qf-icon {
      width: 20px;
      height: 20px;
      color: var(--qf-wax);
    }
  `,
})
export class InsuranceCardComponent {
  /**
   * A required input has no value until the parent has bound it, so reading it in a field
   * initializer would throw.
   */
  readonly data = input.required<InsuranceCompany>();
  readonly position = input.required<number>();
  readonly totals = input.required<number>();

  protected readonly medal = medal;
}
