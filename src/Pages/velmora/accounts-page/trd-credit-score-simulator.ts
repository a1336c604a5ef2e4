/*
 * Lists the events that whatIfs offers for a tradeline as buttons and opens the simulator for the
 * chosen one. A click passes the tradeline to the entry's step function, and the result goes to
 * OpenSimulator with the score data and the entry's type. The buttons reach the simulator through
 * the template reference at the end.
 */
import { Component, computed, input } from '@angular/core';
import caret from '@phosphor-icons/core/regular/caret-right.svg';
import type { TradelineRecord } from '../../../../contract/report.ts';
import { CreditSimulator } from '../../../shared/credit/simulator/credit-simulator';
import type { SimulatorData } from '../../../shared/credit/simulator/scenarios';
import { pageParts } from '../../../shared/forms/page-parts';
import { whatIfs } from './what-if';

/** Shows how the score would change if something happened to this account. */
@Component({
  selector: 'credit-score-simulator',
  imports: [CreditSimulator, pageParts],
  template: `
    <div class="qf-card-head"><h2 id="what-if">What would happen if...</h2></div>
    @for (entry of entries(); track entry.label) {
      <button
        class="qf-row"
        type="button"
        (click)="simulator.OpenSimulator(data(), entry.type, entry.step(tradeline()))"
      >
        <span class="qf-tile" aria-hidden="true"><qf-icon [src]="entry.icon" /></span>
        <span class="qf-row-main qf-name">{{ entry.label }}</span>
        <qf-icon class="caret" [src]="caret" />
      </button>
    }
    <credit-simulator #simulator />
  `,
  styles: `
    .qf-row {
      width: 100%;
      border: 0;
      background: none;
      color: inherit;
      font: inherit;
      text-align: left;
      cursor: pointer;
    }
    .caret {
      flex: none;
      width: 18px;
      height: 18px;
      color: var(--qf-muted);
    }
  `,
  host: { class: 'qf-card qf-rows', role: 'region', 'aria-labelledby': 'what-if' },
})
export class TrdCreditScoreSimulator {
  readonly tradeline = input.required<TradelineRecord>();
  /**
   * Can't be null, while the simulated field of the page data is null without a score. The parent
   * has to check that before it shows this card.
   */
  readonly data = input.required<SimulatorData>();

  /**
   * Templates only see members of the class, so the imported icon needs a field.
   */
  protected readonly caret = caret;
  /**
   * The labels have to be unique, as the template tracks the entries by them.
   */
  protected readonly entries = computed(() => whatIfs(this.tradeline()));
}
