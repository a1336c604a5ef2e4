/*
 * Shows one card offer as a carousel slide, either with a badge for good approval odds or, without
 * a badge, with the general odds. The parent passes in the raw record and whether the slide is
 * visible. From the record a CreditCard is derived, which the parts of the template share, so
 * opening the details in one part shows them in another. A hidden slide is inert and closes its
 * details.
 */
import { Component, computed, effect, input } from '@angular/core';
import check from '@phosphor-icons/core/fill/seal-check-fill.svg';
import type { CardRecord } from '../../../../../../contract/cards.ts';
import { ApprovalTip, QFApprovalTip } from '../../../../../shared/cards/approval-tips';
import { CardActions } from '../../../../../shared/cards/card-actions';
import { CardDetails } from '../../../../../shared/cards/card-details';
import { adPixel, CardOffer } from '../../../../../shared/cards/card-offer';
import { CardOdds } from '../../../../../shared/cards/card-odds';
import { CardSummary } from '../../../../../shared/cards/card-summary';
import { CardTerms } from '../../../../../shared/cards/card-terms';
import { CreditCard } from '../../../../../shared/cards/credit-card';
import { pageParts } from '../../../../../shared/forms/page-parts';
import { approvalBadge } from './approval-badge';

/** A credit card among the opportunities, with the odds of approval. */
@Component({
  selector: 'cc-offer',
  imports: [CardActions, CardDetails, CardOdds, CardSummary, CardTerms, pageParts],
  template: `
    @if (approvalBadgeText(); as badge) {
      <p class="qf-tag good">
        <qf-icon [src]="check" />
        {{ badge }}
        <tool-tip label="About approval odds" [popupcontent]="tip()" />
      </p>
    }
    <card-summary [card]="card()" />
    @if (!approvalBadgeText()) {
      <card-odds [card]="card()" [my_score]="my_score()" />
    }
    <card-terms brief [card]="card()" />
    <card-actions
      [card]="card()"
      [address]="apply_url()"
      [labels]="['Additional Details', 'Show Less']"
      (applied)="OnApply()"
    />
    @if (card().fulldetails()) {
      <card-details [card]="card()" />
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      gap: 16px;
    }
    /* Keeps the buttons in the same place on every slide. */
    card-actions {
      margin-top: auto;
    }
    p {
      align-self: start;
      gap: 6px;
      min-height: 28px;
      margin: 0;
    }
    p qf-icon {
      width: 16px;
      height: 16px;
    }
  `,
  hostDirectives: [adPixel],
  host: { role: 'group', '[attr.aria-label]': 'card().getNameVO()', '[inert]': '!active()' },
})
export class CCOffer extends CardOffer {
  readonly carddata = input.required<CardRecord>();
  /** True while this slide is visible. */
  readonly active = input(true);

  /**
   * Depends on the record alone, so a new record gives a new CreditCard, while a change of
   * visibility keeps the present one.
   */
  readonly card = computed(() => new CreditCard(this.carddata()));
  /**
   * Replaces the tracking values of the base class. The term names the card, so the values follow
   * when the record changes.
   */
  protected override readonly utm = computed(() => ({
    utm_source: 'tasks',
    utm_action: 'apply-now',
    utm_type: 'credit-opportunity',
    utm_term: this.card().getId(),
    utm_medium: 'app',
    utm_campaign: 'basic',
  }));
  /** Only if a lender has checked the member's data. */
  protected readonly approvalBadgeText = computed(() => {
    // Both fields must be filled, and the odds must be among the known badges, or the result is
    // null and the template shows card-odds instead. "Excellent" is looked up in lower case and
    // gives "Excellent Approval Odds".
    const { quorlan_id, ApprovalOdds } = this.carddata();
    return quorlan_id && ApprovalOdds ? approvalBadge(ApprovalOdds) : null;
  });
  /**
   * The explanation depends on where the odds come from: internalApprovalOdds selects the text for
   * our own estimate.
   */
  protected readonly tip = computed(() => (this.carddata().internalApprovalOdds ? QFApprovalTip : ApprovalTip));
  protected readonly check = check;

  constructor() {
    super();
    // The tallest slide determines the height of all slides, so hidden slides collapse their details.
    effect(() => {
      // The card is read only while the slide is hidden, so a visible slide keeps what the member
      // opened. A record that is replaced while hidden runs this again and is closed too.
      if (!this.active()) this.card().toggleDetails(false);
    });
  }
}
