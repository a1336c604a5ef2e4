/*
 * Shows a heading, whatever the parent places inside, and one button. It keeps no state of its
 * own: the parent supplies the texts and decides what happens on next. A changed title is
 * announced to screen readers while the panel stays.
 */
import { Component, input, output } from '@angular/core';
import { pageParts } from '../../shared/forms/page-parts';

/** A panel between two steps: what is done, and what comes next. */
@Component({
  selector: 'step-panel',
  imports: [pageParts],
  template: `
    <qf-plume [kind]="kind()" />
    <h2 aria-live="polite">{{ title() }}</h2>
    <ng-content />
    <button class="qf-button" type="button" (click)="next.emit()">{{ button() }}</button>
  `,
  styles: `
    :host {
      justify-items: stretch;
    }
    qf-plume {
      justify-self: center;
    }
    h2 {
      margin-bottom: 16px;
    }
  `,
  host: { class: 'qf-state' },
})
export class StepPanel {
  readonly kind = input<'begin' | 'whole'>('begin');
  readonly title = input.required<string>();
  readonly button = input.required<string>();
  readonly next = output();
}
