/*
 * Draws a score as a stroke that lies on a track of the same form, with a dot at its tip. The
 * score becomes a share of the scale, and from this share come the stroke's end, its width and the
 * dot's position, so the three agree. The drawing's label speaks the score and the band, because
 * the visible text is hidden from screen readers.
 */
import { Component, computed, input } from '@angular/core';
import { highestScore, lowestScore, scoreBand } from '../../../contract/score.ts';
import { arcPoints, quillStroke } from '../util/quill';

/**
 * Angles are in degrees and, as y points down in SVG, run clockwise from the right: 182 is just
 * past the left end, 270 the top.
 */
const [center, radius, from, to] = [[155, 148] as const, 118, 182, 358];
const widest = 20;
/**
 * Half of the scale ends at 182 + 176 × 0.5 = 270, the top of the ring.
 */
const end = (share: number): number => from + (to - from) * share;
/**
 * The share also scales the width, so a short stroke stays as narrow as the track below it: at t =
 * 1, a share of 0.8 gives 2 + 20 × 0.8 = 18.
 */
const stroke = (share: number): string =>
  quillStroke(arcPoints(...center, radius, from, end(share)), (t) => 2 + widest * t * share);

/**
 * A credit score on its scale from 300 to 850. The content, usually the change, shows between the two ends of the
 * scale.
 *
 *     <qf-score-ring [score]="742"><qf-delta [change]="12" text="12 Points" /></qf-score-ring>
 */
@Component({
  selector: 'qf-score-ring',
  template: `
    <div class="ring">
      <svg viewBox="20 8 270 150" role="img" [attr.aria-label]="words()">
        <path class="rest" [attr.d]="whole" />
        @if (score() !== null) {
          <path class="done" [attr.d]="done()" />
          <circle [attr.r]="tip().r" [attr.cx]="tip().x" [attr.cy]="tip().y" />
        }
      </svg>
      <div class="score" aria-hidden="true">
        <span class="qf-figure-hero">{{ score() ?? '—' }}</span>
        <span class="band">{{ band() }}</span>
      </div>
    </div>
    <div class="scale">
      <span aria-hidden="true">{{ lowest }}</span>
      <ng-content />
      <span aria-hidden="true">{{ highest }}</span>
    </div>
  `,
  styles: `
    :host {
      display: block;
      max-width: 320px;
      margin: 0 auto;
    }
    .ring {
      position: relative;
    }
    svg {
      display: block;
      width: 100%;
    }
    .rest {
      fill: var(--qf-track);
    }
    .done {
      fill: var(--qf-wax);
    }
    circle {
      fill: var(--qf-card);
    }
    .score {
      position: absolute;
      inset: auto 0 -6px;
      display: grid;
      justify-items: center;
      gap: 4px;
    }
    /* The ring has a fixed size, so the figure may grow with the member's text size only a little. */
    .qf-figure-hero {
      font-size: min(4.5rem, 76px);
    }
    .band {
      font-size: min(1rem, 20px);
      font-weight: 560;
      line-height: 1.4;
    }
    .scale {
      display: flex;
      align-items: baseline;
      justify-content: space-between;
      margin-top: 16px;
      color: var(--qf-muted);
      font-size: 0.8125rem;
    }
  `,
})
export class ScoreRing {
  /** null if the member has no score. */
  readonly score = input.required<number | null>();
  /** Shown instead of the name of the band. */
  readonly label = input('');

  protected readonly lowest = lowestScore;
  protected readonly highest = highestScore;
  /**
   * Doesn't depend on the score, so it needs no signal.
   */
  protected readonly whole = stroke(1);

  private readonly _share = computed(() => {
    // A score of 740 gives 440 / 550 = 0.8. Null counts as 0 here, but the template then draws
    // neither stroke nor dot.
    const share = ((this.score() ?? 0) - lowestScore) / (highestScore - lowestScore);
    // The lower limit keeps a bit of stroke visible at the lowest score.
    return Math.min(1, Math.max(0.01, share));
  });
  protected readonly done = computed(() => stroke(this._share()));
  /** The position of the dot in the stroke's round end. */
  protected readonly tip = computed(() => {
    const angle = (end(this._share()) * Math.PI) / 180;
    const [x, y] = [center[0] + radius * Math.cos(angle), center[1] + radius * Math.sin(angle)];
    // Uses the width of the stroke at its end, so this must change together with `stroke`: a share
    // of 0.8 gives 0.28 × 18 = 5.04.
    return { x, y, r: 0.28 * (2 + widest * this._share()) };
  });
  protected readonly band = computed(() => {
    const score = this.score();
    return this.label() || (score === null ? '' : scoreBand(score));
  });
  /**
   * A label replaces the band here too, but not the text for a missing score.
   */
  protected readonly words = computed(() =>
    this.score() === null ? 'No credit score yet' : `Credit score ${this.score()} of ${highestScore}, ${this.band()}`,
  );
}
