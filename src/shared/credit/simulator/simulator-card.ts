/*
 * Draws a card with a button for each scenario, fed by what simulatorData makes of the report.
 * When that gives nothing, the section isn't rendered, and the host style hides the element that
 * is left. A click hands the same data and the scenario's type to the credit-simulator element,
 * which stands outside the condition and so exists with or without the section. If scroll_to is
 * set, the page scrolls to the section once there is one.
 */
import { Component, computed, effect, type ElementRef, inject, input, viewChild } from '@angular/core';
import caret from '@phosphor-icons/core/regular/caret-right.svg';
import type { BureauReport } from '../../../../contract/report.ts';
import { ScrollerService } from '../../directives/scroller-service';
import { pageParts } from '../../forms/page-parts';
import { CreditSimulator } from './credit-simulator';
import { scenarios, simulatorData } from './scenarios';

/**
 * Lets members try out steps before they take them. Without a score there is nothing to simulate, and the card is
 * hidden.
 */
@Component({
  selector: 'simulator-card',
  imports: [CreditSimulator, pageParts],
  template: `
    @if (simulated(); as data) {
      <section #section class="qf-card qf-rows" aria-labelledby="simulator">
        <div class="qf-card-head"><h2 id="simulator">Credit Score Simulator</h2></div>
        <p class="qf-support qf-muted">See what a step would do to your score before you take it.</p>
        @for (scenario of scenarios; track scenario.type) {
          <button class="scenario" type="button" (click)="simulator.OpenSimulator(data, scenario.type)">
            {{ scenario.title }}
            <qf-icon [src]="caret" />
          </button>
        }
      </section>
    }
    <credit-simulator #simulator />
  `,
  styles: `
    :host {
      display: block;

      &:not(:has(section)) {
        display: none;
      }
    }
    p {
      margin: 0 20px 8px;
    }
    .scenario {
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: 12px;
      width: 100%;
      min-height: 56px;
      padding: 8px 20px;
      border: 0;
      background: none;
      color: inherit;
      font: inherit;
      font-weight: 580;
      text-align: left;
      cursor: pointer;
    }
    qf-icon {
      width: 18px;
      height: 18px;
      color: var(--qf-muted);
    }
  `,
})
export class SimulatorCard {
  readonly report = input.required<BureauReport>();
  /** The page's address asks to scroll to this card. */
  readonly scroll_to = input(false);

  /**
   * A template can read only members of its class, so the imported values are repeated as fields.
   */
  protected readonly caret = caret;
  protected readonly scenarios = scenarios;
  protected readonly simulated = computed(() => simulatorData(this.report()));

  /**
   * Undefined as long as the section isn't rendered, so it also tells the effect whether there is
   * anything to scroll to.
   */
  private readonly _section = viewChild<ElementRef<HTMLElement>>('section');

  constructor() {
    // Has to happen here, because inject needs an injection context and the effect's callback runs
    // outside of one.
    const scroller = inject(ScrollerService);
    effect(() => {
      // Both signals are read on every run, so it doesn't matter whether the section or the wish
      // to scroll comes first.
      const target = this._section()?.nativeElement;
      // Waits until the page has restored its own scroll position.
      if (this.scroll_to() && target) setTimeout(() => void scroller.scrollTo({ target, offset: 64 }));
    });
  }
}
