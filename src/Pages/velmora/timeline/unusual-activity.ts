/*
 * Shows a warning banner whose explanation starts folded and is opened or closed by its heading. A
 * single signal drives the paragraph and the aria-expanded attribute, and the styles turn the
 * caret by that attribute, so the three can't disagree. The component takes no inputs and loads
 * nothing; whoever places it decides when the warning applies.
 */
import { Component, signal } from '@angular/core';
import caret from '@phosphor-icons/core/regular/caret-down.svg';
import { Icon } from '../../../shared/display/icon';

/** The bureau may have mixed up the member with somebody else. */
@Component({
  selector: 'unusual-activity',
  imports: [Icon],
  template: `
    <section class="qf-banner warn" aria-label="Unusual Timeline Activity">
      <button type="button" [attr.aria-expanded]="is_open()" (click)="is_open.set(!is_open())">
        Unusual Timeline Activity
        <qf-icon [src]="caret" />
      </button>
      @if (is_open()) {
        <p>
          We noticed some unusual activity on your credit report timeline, which could be a sign of an issue with your
          TransUnion credit report. If you recognize this activity, there's no need to take any action. But if not, we
          recommend contacting TransUnion® directly (<a class="qf-link" href="tel:+18009168800">1-800-916-8800</a>) to
          see what the problem is. It's possible that TransUnion has multiple credit reports under your name, for
          example.
        </p>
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
    a {
      display: inline;
    }
  `,
})
export class UnusualActivity {
  /**
   * A template reads only members of its class, so the imported icon needs a field here.
   */
  protected readonly caret = caret;
  /**
   * While this is false, the paragraph isn't in the document at all, so neither the keyboard nor a
   * screen reader reaches its telephone link.
   */
  protected readonly is_open = signal(false);
}
