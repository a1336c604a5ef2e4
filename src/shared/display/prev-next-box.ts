/*
 * Shows up to two links side by side, each with a caption and the name of its page. A link that
 * isn't set is left out, and the other one then takes the whole width, because both grow equally.
 * The next link stays aligned to the right even when it is alone. The card itself is drawn in
 * either case.
 */
import { Component, input } from '@angular/core';
import left from '@phosphor-icons/core/regular/caret-left.svg';
import right from '@phosphor-icons/core/regular/caret-right.svg';
import type { Link } from '../../../contract/profiles.ts';
import { Icon } from './icon';
import { TouchGestures } from '../directives/touch-gestures';

/** Links to the previous and the next page. */
@Component({
  selector: 'prev-next-box',
  imports: [Icon, TouchGestures],
  template: `
    <nav class="qf-card" [attr.aria-label]="label()">
      @if (prev(); as link) {
        <a zing-url [href]="link.href">
          <span class="qf-caption qf-muted"><qf-icon [src]="left" /> PREVIOUS</span>
          {{ link.name }}
        </a>
      }
      @if (next(); as link) {
        <a class="next" zing-url [href]="link.href">
          <span class="qf-caption qf-muted">NEXT <qf-icon [src]="right" /></span>
          {{ link.name }}
        </a>
      }
    </nav>
  `,
  styles: `
    nav {
      display: flex;
      gap: 16px;
      padding: 12px 20px;
    }
    a {
      flex: 1;
      display: grid;
      align-content: start;
      min-width: 0;
      min-height: 44px;
      color: var(--qf-text);
      font-weight: 580;
      text-decoration: none;
    }
    .next {
      text-align: right;
    }
    qf-icon {
      width: 14px;
      height: 14px;
    }
  `,
})
export class PrevNextBox {
  /** The name of the links for screen readers, such as "More profiles". */
  readonly label = input.required<string>();
  /**
   * Undefined on the first page of a series, which leaves out this side.
   */
  readonly prev = input<Link>();
  /**
   * Undefined on the last page.
   */
  readonly next = input<Link>();
  /**
   * A template can read only members of its class, so the imported icons are fields too.
   */
  protected readonly left = left;
  protected readonly right = right;
}
