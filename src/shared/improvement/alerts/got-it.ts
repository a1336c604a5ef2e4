/*
 * Renders an alert's confirm button while the card may be answered, marks it busy during
 * confirmation, and leaves the click to the card's own GotIt, which a subclass can override.
 */
import { Component, input } from '@angular/core';
import { pageParts } from '../../forms/page-parts';
import type { BrainAlert } from '../brain-alert';

@Component({
  selector: 'got-it',
  imports: [pageParts],
  template: `
    @if (card().may_answer()) {
      <button class="qf-button blue-brds" type="button" [busy]="card().confirming()" (click)="card().GotIt()">
        {{ label() }}
      </button>
    }
  `,
})
export class GotIt {
  readonly card = input.required<BrainAlert>();
  readonly label = input('Got It');
}
