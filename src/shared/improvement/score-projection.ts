import { Component, computed, input } from '@angular/core';
import { quillStroke } from '../util/quill';

const stroke = (from: number, to: number): string =>
  quillStroke(
    Array.from({ length: 13 }, (_, i) => {
      const t = i / 12;
      // A curve that is level at both ends.
      return [4 + t * 92, from + (to - from) * (3 * t ** 2 - 2 * t ** 3)] as const;
    }),
    (t) => 1.5 + 6 * t,
  );

/** The current score, and where a step may lead. The curve only shows the direction, not the size of the change. */
@Component({
  selector: 'score-projection',
  template: `
    <span>
      <span class="qf-caption qf-muted">Now</span>
      <span class="cdk-visually-hidden">Current score.</span>
      @if (from(); as score) {
        <span class="qf-figure-md">{{ score }}</span>
      } @else {
        <b>No Score</b>
      }
    </span>
    <svg viewBox="0 0 104 40" preserveAspectRatio="none" aria-hidden="true"><path [attr.d]="line()" /></svg>
    <span>
      <span class="qf-caption qf-muted">In {{ time() }}*</span>
      <span class="cdk-visually-hidden">Score in {{ time() }}.</span>
      <span class="qf-figure-md" [class]="falls() ? 'qf-bad' : 'qf-good'">{{ to() }}</span>
    </span>
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: 16px;
      padding: 12px 16px;
      border-radius: var(--qf-r-control);
      background: var(--qf-sunken);
    }
    span {
      white-space: nowrap;
    }
    .qf-caption,
    .qf-figure-md,
    b {
      display: block;
    }
    b {
      white-space: normal;
    }
    svg {
      flex: 1;
      min-width: 40px;
      height: 40px;
    }
    path {
      fill: var(--qf-wax);
    }
  `,
})
export class ScoreProjection {
  /** null for members without a score. */
  readonly from = input.required<number | null>();
  readonly to = input.required<number>();
  /** Such as "3 months". */
  readonly time = input.required<string>();

  protected readonly falls = computed(() => this.to() < (this.from() ?? 0));
  protected readonly line = computed(() => (this.falls() ? stroke(8, 32) : stroke(32, 8)));
}
