/*
 * Renders a card whose list of tips can be opened and closed with one button. The parent passes
 * the tips in the order to show them, and an empty list renders nothing at all, not even the
 * heading. The addresses serve as the tracking keys of the loop, so two tips in one list should
 * not share one.
 */
import { Component, input, signal } from '@angular/core';
import { pageParts } from '../../shared/forms/page-parts';
import type { Tip } from './tips';

/** Tips for improving a component of the score. */
@Component({
  selector: 'tip-list',
  imports: [pageParts],
  template: `
    @if (tips().length) {
      <section class="qf-card" aria-labelledby="tips">
        <div class="qf-card-head">
          <h2 id="tips">How to improve</h2>
          <button class="qf-link" type="button" [attr.aria-expanded]="imp_toggle()" (click)="toggleImprove()">
            {{ imp_toggle() ? 'Hide tips' : 'Show tips' }}
          </button>
        </div>
        @if (imp_toggle()) {
          <ul>
            @for (tip of tips(); track tip.address) {
              <li>
                {{ tip.text }} <a class="qf-link" [routerLink]="tip.address">{{ tip.link }}</a>
              </li>
            }
          </ul>
        }
      </section>
    }
  `,
  styles: `
    .qf-card-head {
      margin-bottom: 0;
    }
    ul {
      display: grid;
      gap: 16px;
      margin: 12px 0 0;
      padding: 0;
      list-style: none;
    }
    a {
      display: block;
    }
  `,
  host: { class: 'qf-parts' },
})
export class TipList {
  readonly tips = input.required<readonly Tip[]>();

  /**
   * Starts closed and belongs to this instance, so it stays as it is when the parent passes other
   * tips.
   */
  protected readonly imp_toggle = signal(false);

  protected toggleImprove(): void {
    this.imp_toggle.update((open) => !open);
  }
}
