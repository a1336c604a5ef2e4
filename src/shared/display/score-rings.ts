/*
 * Draws each value as a stroke that starts at the top of its own thin circle and runs clockwise.
 * The position in the list decides the radius and the color. The drawing is hidden from screen
 * readers, so the content in the middle must tell them the values.
 */
import { Component, computed, input } from '@angular/core';
import { arcPoints, quillStroke } from '../util/quill';

/**
 * One degree less than a full turn keeps the two ends apart at 100.
 */
const [center, from, turn] = [130, -90, 359];
/**
 * Their number also limits how many values are shown.
 */
const radii = [112, 86, 60];

/**
 * Below a share of 0.3 the width stops shrinking: 0.1 still reaches 3 + 15 × 0.3 = 7.5 at t = 1.
 */
const stroke = (radius: number, share: number): string =>
  quillStroke(arcPoints(center, center, radius, from, from + turn * share), (t) => 3 + 15 * t * Math.max(0.3, share));

/** Shows up to three values from 0 to 100 as rings. */
@Component({
  selector: 'score-rings',
  template: `
    <svg viewBox="0 0 260 260" aria-hidden="true">
      @for (ring of rings(); track $index) {
        <circle cx="130" cy="130" [attr.r]="ring.r" />
        <path [attr.class]="'ring-' + $index" [attr.d]="ring.done" />
      }
    </svg>
    <div class="score"><ng-content /></div>
  `,
  styles: `
    :host {
      position: relative;
      display: block;
      max-width: 260px;
      margin: 0 auto;
    }
    svg {
      display: block;
      width: 100%;
    }
    circle {
      fill: none;
      stroke: var(--qf-track);
      stroke-width: 2;
    }
    .ring-0 {
      fill: var(--qf-wax);
    }
    .ring-1 {
      fill: var(--qf-chart-1);
    }
    .ring-2 {
      fill: var(--qf-chart-5);
    }
    .score {
      position: absolute;
      inset: 0;
      display: grid;
      align-content: center;
      justify-items: center;
    }
  `,
})
export class ScoreRings {
  /** The first value is the outer ring. */
  readonly values = input.required<readonly number[]>();

  protected readonly rings = computed(() =>
    this.values()
      .slice(0, radii.length)
      .map((value, i) => {
        const r = radii[i] ?? 0;
        // Zero and negative values leave only the thin circle, and 150 is drawn like 100.
        return { r, done: value > 0 ? stroke(r, Math.min(100, value) / 100) : '' };
      }),
  );
}
