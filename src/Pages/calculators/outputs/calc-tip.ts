/*
 * Renders a foldable card with a headline, a subheadline, a text and an optional table labelled
 * with the same headline. The output's definition decides whether the card starts open. After
 * that, the native details element and the `expanded` signal stay in step through the toggle
 * event.
 */
import { Component, input, linkedSignal } from '@angular/core';
import bulb from '@phosphor-icons/core/regular/lightbulb.svg';
import type { OutputOf, TableCell } from '../../../../contract/calculators.ts';
import { pageParts } from '../../../shared/forms/page-parts';
import { ngCalcCollapseTable } from './collapse-table';
import { inColor } from './output-data';

/** Advice on what to do with a result. */
@Component({
  selector: 'calc-tip',
  imports: [ngCalcCollapseTable, pageParts],
  template: `
    <details class="qf-card" [open]="expanded()" (toggle)="Toggle($event)">
      <summary>
        <qf-icon [src]="bulb" />
        <div>
          <h3 [style.color]="inColor(data().headlineColor)" [cleanHTML]="headline()"></h3>
          <span class="qf-support qf-muted" [cleanHTML]="subheadline()"></span>
        </div>
      </summary>
      <p [cleanHTML]="text()"></p>
      @if (table(); as table) {
        <calc-collapse-table [headline]="headline()" [table]="table" />
      }
    </details>
  `,
  styleUrls: ['../../../shared/display/fold.scss', 'calc-tip.scss'],
})
export class ngCalcTip {
  readonly data = input.required<OutputOf<'O18'>>({ alias: 'output-data' });
  readonly headline = input.required<string>();
  readonly subheadline = input('');
  readonly text = input.required<string>();
  readonly table = input<readonly TableCell[][] | null>(null);

  protected readonly bulb = bulb;
  protected readonly inColor = inColor;
  /**
   * A new output resets this to its own setting, or to closed without one, and discards what the
   * reader toggled.
   */
  protected readonly expanded = linkedSignal(() => this.data().expanded ?? false);

  /**
   * The element has already changed when this event arrives, so its state is copied. Inverting the
   * signal would go wrong for the event that an element rendered open fires by itself.
   */
  protected Toggle({ target }: Event): void {
    this.expanded.set((target as HTMLDetailsElement).open);
  }
}
