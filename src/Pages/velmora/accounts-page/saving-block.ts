import { Component, input } from '@angular/core';
import { pageParts } from '../../../shared/forms/page-parts';

/** Covers the page while it saves. It fades in, so it is hardly noticeable if saving is fast. */
@Component({
  selector: 'saving-block',
  imports: [pageParts],
  template: `
    <qf-plume kind="begin" />
    <h2>Please wait</h2>
    <p>{{ text() }}</p>
  `,
  styles: `
    :host {
      position: fixed;
      inset: 0;
      z-index: var(--qf-z-overlay);
      align-content: center;
      background: var(--qf-page);
      animation: appear var(--qf-fast) var(--qf-move) both;
    }
    @keyframes appear {
      from {
        opacity: 0;
      }
    }
  `,
  host: { class: 'qf-state', role: 'status' },
})
export class SavingBlock {
  readonly text = input("We're saving your information.");
}
