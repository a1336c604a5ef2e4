/*
 * Draws the logo from path strings that `plume` calculates once per component, with the name
 * beside it as plain text.
 */
import { Component } from '@angular/core';
import { plume } from '../util/quill';

/** The logo and the name. */
@Component({
  selector: 'qf-brand',
  template: `
    <svg viewBox="0 0 34 34" aria-hidden="true">
      @for (stroke of strokes; track stroke) {
        <path [attr.d]="stroke" />
      }
    </svg>
    Quillfin
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: 10px;
      font-size: 1.5625rem;
      font-weight: 640;
      font-stretch: 94%;
      letter-spacing: -0.02em;
    }
    svg {
      width: 34px;
    }
    path:nth-child(1) {
      fill: light-dark(#2141ac, #8198e8);
    }
    path:nth-child(2) {
      fill: light-dark(#e9a27c, #ffdcc5);
    }
    path:nth-child(3) {
      fill: var(--qf-wax);
    }
  `,
})
export class Brand {
  /**
   * The order matters: the styles colour the paths by position, and a path after the third would
   * get no colour from them.
   */
  protected readonly strokes = plume([0, 33], 34, [4, 62], 8, [0.9, 1, 0.97]);
}
