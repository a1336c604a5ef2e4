import { Component, input } from '@angular/core';
import type { BrainAlert } from '../brain-alert';

@Component({
  selector: 'got-it',
  template: `
    @if (card().may_answer()) {
      <button
        class="blue-brds"
        type="button"
        [class.loadactive]="card().confirming()"
        [attr.aria-busy]="card().confirming()"
        (click)="card().GotIt()"
      >
        {{ label() }}
      </button>
    }
  `,
})
export class GotIt {
  readonly card = input.required<BrainAlert>();
  readonly label = input('Got It');
}
