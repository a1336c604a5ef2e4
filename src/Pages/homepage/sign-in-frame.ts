/*
 * Draws a decorative plume with the brand, and below it a section with whatever the parent puts
 * between this component's tags. The drawing is hidden from screen readers.
 */
import { Component } from '@angular/core';
import { Brand } from '../../shared/display/brand';
import { plume } from '../../shared/util/quill';

/** The plume over the form: what a visitor sees first. */
@Component({
  selector: 'sign-in-frame',
  imports: [Brand],
  template: `
    <div class="qf-ink hero">
      <svg viewBox="0 0 390 318" preserveAspectRatio="xMinYMax meet" aria-hidden="true">
        @for (stroke of strokes; track stroke) {
          <path [attr.d]="stroke" />
        }
      </svg>
      <qf-brand />
    </div>
    <section><ng-content /></section>
  `,
  styleUrl: 'sign-in-frame.scss',
})
export class SignInFrame {
  /**
   * Each string becomes the d of one path. Later strokes are painted over earlier ones.
   */
  protected readonly strokes = plume([-6, 330], 392, [7, 55], 30, [0.83, 0.93, 1, 1.02, 1, 0.97, 0.92]);
}
