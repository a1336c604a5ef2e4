/*
 * Renders a list of profile recommendations as links, each with an avatar, a name and, if there is
 * one, a title. The avatar gets the person's name where the row has one and the row's name
 * otherwise.
 */
import { Component, input } from '@angular/core';
import type { Recommendation } from '../../../contract/profiles.ts';
import { TouchGestures } from '../../shared/directives/touch-gestures';
import { Avatar } from '../../shared/display/avatar';

/** Links to other profiles. */
@Component({
  selector: 'profile-rows',
  imports: [Avatar, TouchGestures],
  template: `
    @for (row of rows(); track row.href) {
      <a class="qf-row" zing-url [href]="row.href">
        <qf-avatar [name]="row.person_name || row.name" [src]="row.avatar ?? ''" />
        <span class="qf-row-main">
          <span class="qf-name">{{ row.name }}</span>
          @if (row.title) {
            <span class="qf-support qf-muted">{{ row.title }}</span>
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
  /**
   * Each `href` must be unique within the list, because the template tracks rows by it.
   */
  readonly rows = input.required<readonly Recommendation[]>();
}
