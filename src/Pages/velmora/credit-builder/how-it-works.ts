/*
 * Shows a title above a list of steps, whose numbers come from a CSS counter and not from the
 * texts.
 */
import { Component, input } from '@angular/core';

/** A question that is answered in numbered steps. */
@Component({
  selector: 'how-it-works',
  template: `
    <h2>{{ title() }}</h2>
    <ol>
      @for (step of steps(); track step) {
        <li>{{ step }}</li>
      }
    </ol>
  `,
  styles: `
    h2 {
      margin: 0;
      font-size: 1.0625rem;
      font-weight: 640;
      line-height: 1.375rem;
    }
    ol {
      display: grid;
      gap: 14px;
      margin: 16px 0 0;
      padding: 0;
      list-style: none;
      counter-reset: step;
    }
    li {
      display: flex;
      gap: 12px;
      counter-increment: step;
    }
    li::before {
      content: counter(step);
      flex: none;
      display: grid;
      place-items: center;
      width: 28px;
      height: 28px;
      border-radius: 9px;
      background: var(--qf-sunken);
      font-size: 0.875rem;
      font-weight: 680;
    }
  `,
})
export class HowItWorks {
  readonly title = input.required<string>();
  /**
   * The order here sets the numbers, so the texts shouldn't carry their own. Steps are tracked by
   * their text, so each text should occur once.
   */
  readonly steps = input.required<readonly string[]>();
}
