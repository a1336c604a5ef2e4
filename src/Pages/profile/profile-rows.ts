import { Component, input } from '@angular/core';
import type { Recommendation } from '../../../contract/profiles.ts';
import { TouchGestures } from '../../shared/directives/touch-gestures';
import { Avatar } from '../../shared/display/avatar';

/** Links to other profiles. */
@Component({
  selector: 'profile-rows',
  imports: [Avatar, TouchGestures],
  template: `
    @for (one of rows(); track one.href) {
      <a class="qf-row" zing-url [href]="one.href">
        <qf-avatar [name]="one.person_name || one.name" [src]="one.avatar ?? ''" />
        <span class="qf-row-main">
          <span class="qf-name">{{ one.name }}</span>
          @if (one.title) {
            <span class="qf-support qf-muted">{{ one.title }}</span>
          }
        </span>
      </a>
    }
  `,
  styles: `
    a {
      color: inherit;
      text-decoration: none;
    }
    qf-avatar {
      width: 40px;
      height: 40px;
      font-size: 0.875rem;
    }
  `,
})
export class ProfileRows {
  readonly rows = input.required<readonly Recommendation[]>();
}
