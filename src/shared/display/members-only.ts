import { Component, input } from '@angular/core';
import { TouchGestures } from '../directives/touch-gestures';

/** Warns whoever wants to apply that a credit union accepts only some people. Its profile says whom. */
@Component({
  selector: 'members-only',
  imports: [TouchGestures],
  template: `Only for its members: <a zing-url [href]="'/profile/' + union()">check first that you can join</a>.`,
  host: { class: 'qf-support' },
  styles: `
    :host {
      display: block;
    }
  `,
})
export class MembersOnly {
  /** Its part of page addresses. */
  readonly union = input.required<string>();
}
