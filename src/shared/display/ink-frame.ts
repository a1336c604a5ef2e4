import { booleanAttribute, Component, input } from '@angular/core';
import { plume } from '../util/quill';
import { Brand } from './brand';

/** The plume over a sheet of paper: what a visitor sees first. */
@Component({
  selector: 'ink-frame',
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
    <section [class.wide]="wide()"><ng-content /></section>
  `,
  styleUrl: 'ink-frame.scss',
})
export class InkFrame {
  /** For a page of its own width; a form stays narrow. */
  readonly wide = input(false, { transform: booleanAttribute });

  protected readonly strokes = plume([-6, 330], 392, [7, 55], 30, [0.83, 0.93, 1, 1.02, 1, 0.97, 0.92]);
}
