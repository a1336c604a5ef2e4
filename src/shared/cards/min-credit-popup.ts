import { Component, computed } from '@angular/core';
import { OverlayContent } from '../overlay/overlay-content';
import { hasSession } from '../session/user-session';
import { scoreRanges } from './credit-levels';

export interface MinimumCredit {
  name: string;
  /** Names of the levels that the lender takes, as the card has them. */
  accepted: string[];
}

const rows = [
  ...scoreRanges.map(({ name, low, high }) => ({ name, text: low > 749 ? 'Above 749' : `${low} – ${high}` })),
  { name: 'Limited History', text: 'No score yet' },
];

/** What credit a card asks for. */
@Component({
  selector: 'min-cred',
  template: `
    <h3>{{ data().name }} Minimum Credit Score</h3>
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
  protected readonly accepted = computed(() => rows.filter(({ name }) => this.data().accepted.includes(name)));
  protected readonly note = computed(() => {
    const minCredLen = this.accepted().length;
    if (minCredLen === 5) return 'This card is open to everybody, whatever their credit.';
    if (minCredLen === 1) return 'The lender asks for this level of credit.';
    return 'The lender takes applications with one of these levels of credit.';
  });
}
