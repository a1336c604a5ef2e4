/*
 * Shows a warning banner whose title is a button that opens and closes the text below it. The text
 * comes from the parent as projected content. One signal drives both the paragraph and
 * aria-expanded, which the styles use to turn the caret.
 */
import { Component, input, signal } from '@angular/core';
import caret from '@phosphor-icons/core/regular/caret-down.svg';
import { pageParts } from '../../../shared/forms/page-parts';

/** A problem with the data from the credit bureau. Tapping it shows what the member can do. */
@Component({
  selector: 'report-notice',
  imports: [pageParts],
  template: `
    <section class="qf-banner warn" [attr.aria-label]="title()">
      <button type="button" [attr.aria-expanded]="is_open()" (click)="is_open.set(!is_open())">
        {{ title() }}
        <qf-icon [src]="caret" />
      </button>
      @if (is_open()) {
        <p><ng-content /></p>
      }
    </section>
  `,
  styles: `
    section {
      display: block;
      padding-block: 2px;
    }
    button {
      display: flex;
      align-items: center;
      justify-content: space-between;
      width: 100%;
      min-height: var(--qf-touch);
      padding: 0;
      border: 0;
      background: none;
      color: inherit;
      font: inherit;
      font-weight: 580;
      cursor: pointer;
    }
    qf-icon {
      width: 18px;
      height: 18px;
    }
    [aria-expanded='true'] qf-icon {
      rotate: 180deg;
    }
    p {
      margin: 0 0 12px;
    }
  `,
})
export class ReportNotice {
  readonly title = input.required<string>();
  protected readonly caret = caret;
  /**
   * Starts closed. The parent creates the projected content even while this is false; only its
   * place in the page depends on it.
   */
  protected readonly is_open = signal(false);
}
