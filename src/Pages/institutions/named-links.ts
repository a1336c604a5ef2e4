import { Component, input } from '@angular/core';
import type { NamedLink } from '../../../contract/institutions.ts';
import { TouchGestures } from '../../shared/directives/touch-gestures';

/** Names on one line. Those with a page of their own are links. */
@Component({
  selector: 'named-links',
  imports: [TouchGestures],
  template: `
    @for (item of list(); track $index) {
      @if (item.link) {
        <a zing-url [href]="item.link">{{ item.name }}</a>
      } @else {
        {{ item.name }}
      }
      @if (!$last) {
        <span aria-hidden="true"> · </span>
      }
    }
  `,
})
export class NamedLinks {
  readonly list = input.required<readonly NamedLink[]>();
}
