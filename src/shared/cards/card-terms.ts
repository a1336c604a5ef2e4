/*
 * Turns a card into labelled figures and shows them in a grid. `termsOf` picks the figures and
 * their order by the kind of card; the component then narrows the list and may add the transfer
 * fee. The labels also serve as keys for the `only` filter, for finding the transfer term and for
 * tracking in the template, so they must be unique within a list, and renaming one affects all
 * three.
 */
import { booleanAttribute, Component, computed, input } from '@angular/core';
import { pageParts } from '../forms/page-parts';
import type { CreditCard } from './credit-card';

export interface Term {
  label: string;
  /** May contain markup. */
  value: string;
  /**
   * Without it, the term gets no tip button.
   */
  tip?: string;
}

/** The key figures of a card. They depend on the kind of card. */
export function termsOf(card: CreditCard): Term[] {
  const offered = card.getRewardsInitialBonus();
  // Optional terms are arrays, so that an empty one disappears when it is spread into a list.
  const rewards: Term[] = card.hasRewards()
    ? [{ label: 'Rewards Rate', value: card.getRewardsEarnRate(), tip: card.getRewardsRateTooltip() }]
    : [];
  // The text 'None' stands for no bonus here, so it is compared as text.
  const bonus: Term[] =
    card.hasRewards() && offered !== 'None'
      ? [{ label: 'Bonus Offer', value: offered, tip: card.getInitialBonusTooltip() }]
      : [];
  const regular = { label: 'Regular APR', value: card.getRegularPurchaseApr() || 'None' };
  const annual = { label: 'Annual Fee', value: card.getAnnualFee() };
  // Checked first, so a prepaid card gets this list whatever else it is. It has no APR and no
  // annual fee.
  if (card.isPrepaid())
    return [
      { label: 'Activation Fee', value: card.activation_fee },
      { label: 'Monthly Fee', value: card.monthly_fee },
      { label: 'Transaction Fee', value: card.sig_txn_fee },
      ...rewards,
      ...bonus,
    ];
  // Comes before the check for secured cards, so a charge card never lists a deposit.
  if (card.isChargeCard())
    return [
      ...rewards,
      annual,
      regular,
      ...bonus,
      { label: 'Charge Card', value: 'Balance must be paid in full each month' },
    ];
  const secured = [
    { label: 'Secured Card', value: `${card.getMinSecurityDeposit()} deposit` },
    { label: 'One-Time Fees', value: card.getOneTimeSetupFees() },
  ];
  const monthly = { label: 'Monthly Fee', value: card.monthly_fee };
  // An unsecured card with rewards but neither a bonus nor a monthly fee gets five terms: Rewards
  // Rate, the two intro APRs, Regular APR and Annual Fee.
  return [
    ...(card.isSecured() ? secured : []),
    ...rewards,
    { label: 'Purchase Intro APR', value: card.getPurchaseIntroApr() },
    { label: 'Transfer Intro APR', value: card.getBtIntroApr() },
    regular,
    annual,
    ...(card.monthly_fee === 'None' ? [] : [monthly]),
    ...bonus,
  ];
}

/**
 * A value of more than 24 characters takes a whole row, such as the 39 of the charge card's note.
 * Values with markup are exempt, because their tags would count towards the length.
 */
@Component({
  selector: 'card-terms',
  imports: [pageParts],
  template: `
    <dl [attr.data-item-count]="terms().length">
      @for (term of terms(); track term.label) {
        <div [class.wide]="term.value.length > 24 && !term.value.includes('<')">
          <dt class="qf-caption qf-muted">
            {{ term.label }}
            @if (term.tip) {
              <tool-tip [label]="'About: ' + term.label" [popupcontent]="term.tip" />
            }
          </dt>
          <dd [cleanHTML]="term.value"></dd>
        </div>
      }
    </dl>
  `,
  styles: `
    dl {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(min(100%, 8rem), 1fr));
      gap: 12px 16px;
      margin: 0;
    }
    .wide {
      grid-column: 1 / -1;
    }
    dd {
      margin: 0;
      font-weight: 580;
      line-height: 1.3;
    }
  `,
  // A rate with several tiers links to the card's details, which list them.
  host: { '(click)': 'card().toggleDetailsChild($event)', '(keydown.enter)': 'card().toggleDetailsChild($event)' },
})
export class CardTerms {
  readonly card = input.required<CreditCard>();
  /** Leaves out what the card doesn't offer. */
  readonly brief = input(false, { transform: booleanAttribute });
  /** The labels of the terms to show; without it, all are shown. */
  readonly only = input<readonly string[]>();
  /** Also shows the fee for a balance transfer. */
  readonly with_fee = input(false, { alias: 'with-fee', transform: booleanAttribute });

  /**
   * The filter has to run before the fee is added, because `brief` compares the whole value with
   * 'N/A'. An empty `only` list shows nothing, unlike a missing one.
   */
  protected readonly terms = computed(() =>
    termsOf(this.card())
      .filter(({ label, value }) => (this.only()?.includes(label) ?? true) && !(this.brief() && value === 'N/A'))
      .map((term) => (this.with_fee() && term.label === 'Transfer Intro APR' ? this._WithFee(term) : term)),
  );

  private _WithFee(term: Term): Term {
    // Without an intro rate for transfers, the term stays as it is and no fee is mentioned.
    if (!this.card().hasBtIntroApr()) return term;
    const fee = `<small class="qf-muted">Transfer Fee: ${this.card().getBtFee(true)}</small>`;
    // The added tags also keep this value out of the wide layout, however long it gets.
    return { ...term, value: `${term.value}<br>${fee}` };
  }
}
