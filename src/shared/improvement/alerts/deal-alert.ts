/*
 * Shows a card offer with the score effects of applying and the card's rewards. The raw card
 * record goes to the offer component as it is, while a wrapped copy of it supplies the rewards and
 * the approval odds. The score figures come from the alert data instead, and the sentence below
 * them appears only when there are figures. The odds are shared by that sentence and the
 * parameters of the apply link.
 */
import { Component, computed, signal } from '@angular/core';
import { CreditCard } from '../../cards/credit-card';
import { FitnessCreditCardComponent } from '../../cards/fitness-credit-card';
import { pageParts } from '../../forms/page-parts';
import type { Pairs } from '../../pixels/pixel';
import { getSignOn } from '../../session/user-session';
import { counted } from '../../util/numbers';
import { AlertFrame } from '../alert-frame';
import { OfferAlert } from '../offer-alert';

/** Such as "increase by 4 points". */
const change = (points: number): string =>
  points === 0 ? 'stay the same' : `${points < 0 ? 'decrease' : 'increase'} by ${counted(Math.abs(points), 'point')}`;

/** Recommends a card with a bonus for new customers, and says how applying for it affects the score. */
@Component({
  selector: 'deal-alert',
  imports: [AlertFrame, FitnessCreditCardComponent, pageParts],
  template: `
    <alert-frame [card]="this">
      @if (creditCard(); as card) {
        <fitness-credit-card
          summary
          adview-section="action-plan-deal-alert"
          [carddata]="card"
          [apply-utm]="cc_utm()"
          [adview-queries]="adview()"
        />
      }
      @if (scores().length) {
        <div>
          <h4>How Applying Affects Your Score</h4>
          <dl>
            @for (score of scores(); track score.name) {
              <div>
                <dt class="qf-caption qf-muted">{{ score.name }}</dt>
                <dd class="qf-figure-md">{{ score.value }}</dd>
              </div>
            }
          </dl>
        </div>
        <p>{{ score_details_content() }}</p>
      }
      @if (rewards().length) {
        <div>
          <h4>Rewards</h4>
          <ul>
            @for (reward of rewards(); track $index) {
              <li [cleanHTML]="reward"></li>
            }
          </ul>
        </div>
      }
      <p class="qf-caption qf-muted">
        This is an advertisement: the card's issuer may pay us when you apply. Scores and odds are our estimates.
      </p>
    </alert-frame>
  `,
  styles: `
    fitness-credit-card {
      margin-top: 16px;
    }
    dl {
      display: grid;
      grid-template-columns: repeat(3, auto);
      justify-content: space-between;
      gap: 12px;
      margin: 0;
      padding: 12px 16px;
      border-radius: var(--qf-r-control);
      background: var(--qf-sunken);
    }
    dd {
      margin: 0;
    }
  `,
  styleUrl: 'alert.scss',
})
export class DealAlert extends OfferAlert {
  /** The details are closed at first, because the offer shows without them. */
  override readonly expanded = signal(false);

  /**
   * Wraps the record in one place for the rewards and the odds. Without a record the missing value
   * passes through, which is why the readers use optional chaining.
   */
  private readonly _card = computed(() => {
    const record = this.creditCard();
    return record && new CreditCard(record);
  });
  /**
   * Empty entries are filtered out so that they leave no blank bullets. An empty list hides the
   * whole rewards block.
   */
  protected readonly rewards = computed(() => this._card()?.getRewards().filter(Boolean) ?? []);
  /** The approval odds, in the same words as in the offer. */
  protected readonly odds = computed(() => this._card()?.getApprovalOdds(getSignOn()?.score).text.toLowerCase() ?? '');

  /**
   * Three figures for the definition list, or none at all. An empty result also hides the heading
   * and the explanatory sentence, since the template tests the length.
   */
  protected readonly scores = computed(() => {
    const { dealsAlert } = this.braindata();
    const now = this.content().creditScoreFrom;
    // A current score of 0 counts as missing, because changes added to it would give figures that
    // mean nothing.
    if (!dealsAlert || !now) return [];
    // The two changes have opposite signs: the approved one is added and the declined one is a
    // drop to subtract. With a score of 700, an approved change of 5 and a declined change of 4,
    // the figures are 700, 705 and 696.
    const { scoreChangeApproved: approved, scoreChangeDeclined: declined } = dealsAlert;
    return [
      { name: 'Today', value: now },
      { name: 'If approved', value: now + approved },
      { name: 'If declined', value: now - declined },
    ];
  });
  /**
   * Negates the declined change, to match the subtraction in the figures: a stored 4 becomes -4
   * and reads "decrease by 4 points". A change of 0 reads "stay the same". The defaults let this
   * compute without deal data, although the template does not show it then.
   */
  protected readonly score_details_content = computed(() => {
    const { scoreChangeApproved = 0, scoreChangeDeclined = 0 } = this.braindata().dealsAlert ?? {};
    return `Your credit score will change after applying for this credit card. If you are approved, your score will ${change(scoreChangeApproved)}. If you are declined, your score will ${change(-scoreChangeDeclined)}. Your approval odds for this card are ${this.odds()}.`;
  });

  /**
   * Computed rather than constant, because the identifier, the alert type and the odds follow the
   * alert and its card. The template passes the result to the offer as its apply parameters.
   */
  override readonly cc_utm = computed((): Pairs => ({
    vlm: 1,
    uuid: this.braindata().uuid,
    utm_source: 'action-plan',
    utm_action: 'apply-now',
    utm_type: this.braindata().alertType,
    utm_term: 'generic',
    utm_medium: 'app',
    utm_campaign: 'basic',
    approval_odds: this.odds(),
  }));

  /**
   * Replacing this alert means passing the reason to the inherited _OtherCard. Its promise is
   * returned, so a caller can wait for the outcome.
   */
  protected override _Replace(reason: string): Promise<void> {
    return this._OtherCard(reason);
  }
}
