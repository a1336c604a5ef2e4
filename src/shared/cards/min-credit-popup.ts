import { Component, computed } from '@angular/core';
import { OverlayContent } from '../overlay/overlay-content';
import { getSignOn, hasSession } from '../session/user-session';
import { CalculateMinCred, scoreRanges } from './credit-levels';

export interface MinimumCredit {
  /** The name of the offer. Without it, the popup explains what the levels mean. */
  name?: string;
  /** Names of the levels that the lender accepts, as written in the offer. */
  accepted?: string[];
}

const rows = [
  ...scoreRanges.map(({ name, low, high }) => ({ name, text: low > 749 ? 'Above 749' : `${low} – ${high}` })),
  { name: 'Limited History', text: 'No score yet' },
];

/** Explains which credit a card or a loan requires, or which levels there are. */
@Component({
  selector: 'min-cred',
  template: `
    <h3>{{ data().name ? data().name + ' Minimum Credit Score' : 'Your Credit by Your Score' }}</h3>
    <p>{{ note() }}</p>
    <dl class="qf-facts">
      @for (row of accepted(); track row.name) {
        <div>
          <dt>{{ row.name === 'Limited History' ? row.name : row.name + ' Credit' }}</dt>
          <dd>{{ row.text }}</dd>
        </div>
      }
    </dl>
    @if (is_visitor) {
      <h3>Get Your Free Credit Score</h3>
      <p>Join Quillfin and get your credit score. It's 100% free.</p>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 8px;
      padding: 16px;
      font-size: 0.875rem;
    }
    h3,
    p {
      margin: 0;
    }
    h3 {
      font-size: 1rem;
      font-weight: 640;
    }
  `,
})
export class ngMinCred extends OverlayContent<MinimumCredit> {
  protected readonly is_visitor = !hasSession();
  protected readonly accepted = computed(() =>
    rows.filter(({ name }) => this.data().accepted?.includes(name) ?? !this.data().name),
  );
  protected readonly note = computed(() => {
    const score = getSignOn()?.score;
    if (!this.data().name)
      return score
        ? `Lenders have levels of their own. To them, your score of ${score} is “${CalculateMinCred(score)}”.`
        : 'This is how lenders group credit scores.';
    const minCredLen = this.accepted().length;
    if (minCredLen === 5) return 'It is open to everybody, whatever their credit.';
    if (minCredLen === 1) return 'The lender asks for this level of credit.';
    return 'The lender accepts applications with one of these levels of credit.';
  });
}
