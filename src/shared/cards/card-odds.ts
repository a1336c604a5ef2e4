import { booleanAttribute, Component, computed, input } from '@angular/core';
import type { CreditCard } from './credit-card';
import type { Odds } from './credit-levels';
import { CreditOdds } from './credit-odds';

/** How likely this member is to get the card. For members without a score, the credit that it requires. */
@Component({
  selector: 'card-odds',
  imports: [CreditOdds],
  template: `
    <credit-odds
      [odds]="odds()"
      [is_lenders]="is_lenders()"
      [minimum]="minimum()"
      [name]="card().getNameVO()"
      [accepted]="card().getMinCreditTexts().split(', ')"
    />
  `,
  styles: `
    :host {
      display: block;
    }
  `,
})
export class CardOdds {
  readonly card = input.required<CreditCard>();
  readonly my_score = input<number | null>(null);
  /** Always shows the required credit instead of the odds. */
  readonly hide_odds = input(false, { transform: booleanAttribute });

  protected readonly odds = computed(() => {
    const is_known = this.card().hasApprovalOdds() || Boolean(this.my_score());
    return is_known && !this.hide_odds() ? this.card().getApprovalOdds(this.my_score()) : null;
  });
  protected readonly is_lenders = computed(
    () => this.card().hasApprovalOdds() && this.card().data.internalApprovalOdds !== true,
  );
  protected readonly minimum = computed((): Odds => ({
    text: this.card().getMinCreditRequired(),
    cls: this.card().getMinCreditRequired(true),
  }));
}
