import { booleanAttribute, Component, input } from '@angular/core';
import { plume } from '../util/quill';
import { Brand } from './brand';

/** The plume above a sheet of paper: the first thing that visitors see. */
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
  /** For pages that set their own width. Forms stay narrow. */
  readonly wide = input(false, { transform: booleanAttribute });

  protected readonly strokes = plume([-6, 330], 392, [7, 55], 30, [0.83, 0.93, 1, 1.02, 1, 0.97, 0.92]);
}
