/*
 * Draws a card with a heading and one row per link. Both inputs come from the parent, and an empty
 * list removes the whole card, so the parent doesn't need to check for links itself.
 */
import { Component, input } from '@angular/core';
import next from '@phosphor-icons/core/regular/caret-right.svg';
import type { EduLink } from '../../../contract/education.ts';
import { TouchGestures } from '../../shared/directives/touch-gestures';
import { pageParts } from '../../shared/forms/page-parts';

/** Links to related articles. */
@Component({
  selector: 'edu-links',
  imports: [pageParts, TouchGestures],
  template: `
    @if (links().length) {
      <nav class="qf-card qf-rows" [attr.aria-label]="title()">
        <div class="qf-card-head">
          <h2 [cleanHTML]="title()"></h2>
        </div>
        @for (link of links(); track link.url) {
          <a class="qf-row" zing-url [href]="link.url">
            <span [cleanHTML]="link.label"></span>
            <qf-icon [src]="next" />
          </a>
        }
      </nav>
    }
  `,
  styles: `
    a {
      color: inherit;
      font-weight: 580;
      line-height: 1.35;
      text-decoration: none;
    }
    .qf-row + .qf-row::before {
      left: 20px;
    }
    span {
      flex: 1;
    }
    qf-icon {
      width: 20px;
      height: 20px;
      color: var(--qf-muted);
    }
  `,
})
export class EduLinks {
  /** May contain markup, as may the links' labels. */
  readonly title = input.required<string>();
  /**
   * The address identifies a row when the list changes, so no two links should share one.
   */
  readonly links = input.required<readonly EduLink[]>();

  /**
   * Templates can only reach members of the class, so the imported icon needs a field.
   */
  protected readonly next = next;
}
