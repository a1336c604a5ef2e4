import { Component, input } from '@angular/core';
import { QuillBar } from './quill-bar';

export interface Bar {
  name: string;
  /** The value as a text. */
  text: string;
  /** The length of the bar, from 0 to 1 for the longest. */
  share: number;
}

/** A short list of values, each with a bar that makes them easy to compare. */
@Component({
  selector: 'qf-bars',
  imports: [QuillBar],
  template: `
    <dl>
      @for (bar of bars(); track bar.name) {
        <div>
          <dt>{{ bar.name }}</dt>
          <dd>{{ bar.text }}</dd>
          <dd aria-hidden="true"><qf-quill-bar [share]="bar.share" /></dd>
        </div>
      }
    </dl>
  `,
  styles: `
    :host {
      display: block;
    }
    dl {
      display: grid;
      gap: 12px;
      margin: 0;
    }
    div {
      display: grid;
      grid-template-columns: 1fr auto;
      gap: 4px 12px;
    }
    dt {
      color: var(--qf-muted);
    }
    dd {
      margin: 0;
      font-weight: 580;
      font-variant-numeric: tabular-nums;
    }
    dd:last-child {
      grid-column: 1 / -1;
    }
  `,
})
export class Bars {
  readonly bars = input.required<readonly Bar[]>();
}

/** Calculates the length of each bar relative to the largest value. */
export function barsOf(values: readonly { name: string; value: number; text: string }[]): Bar[] {
  const most = Math.max(0, ...values.map(({ value }) => value));
  return values.map(({ name, value, text }) => ({ name, text, share: most ? Math.max(0, value) / most : 0 }));
}
