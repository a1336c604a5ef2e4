/*
 * Draws the same shape twice: below in the empty color, and above in the filled color, cut off
 * from the right by `--rest`. The host's class, which is the fill, sets that share. A full star
 * has no such rule, so the clip is invalid and the whole shape shows.
 */
import { Component, input } from '@angular/core';
import type { StarFill } from './rating';

/** A single star, filled in quarters. The parent describes the whole rating to screen readers. */
@Component({
  selector: 'qf-star',
  template: `
    <svg viewBox="0 0 18 16.5" [attr.width]="dim().width" [attr.height]="dim().height">
      <path [attr.d]="shape" [style.fill]="empty_color()" [style.stroke]="outline()" />
      <path class="filled" [attr.d]="shape" [style.fill]="color()" />
    </svg>
  `,
  styles: `
    :host {
      display: inline-block;
      line-height: 0;
    }
    .filled {
      clip-path: view-box inset(0 var(--rest) 0 0);
    }
    :host(.empty) {
      --rest: 100%;
    }
    :host(.quarter) {
      --rest: 69%;
    }
    :host(.half) {
      --rest: 50%;
    }
    :host(.three-quarter) {
      --rest: 31%;
    }
  `,
  host: { 'aria-hidden': 'true', '[class]': 'fill()' },
})
export class Star {
  readonly fill = input.required<StarFill>();
  /**
   * A new value replaces both numbers. The clip is relative to the view box, so the size doesn't
   * change the filled share.
   */
  readonly dim = input({ width: 18, height: 16.5 });
  readonly color = input('var(--qf-wax)');
  readonly empty_color = input('var(--qf-track)');
  /**
   * Drawn around the lower shape only.
   */
  readonly outline = input('transparent');

  protected readonly shape =
    'M8.3.9a.8.8 0 0 1 1.4 0l1.9 3.9a.8.8 0 0 0 .6.4l4.3.6a.8.8 0 0 1 .4 1.4l-3.1 3a.8.8 0 0 0-.2.7l.7 4.3a.8.8 0 0 1-1.1.8' +
    'l-3.8-2a.8.8 0 0 0-.8 0l-3.8 2a.8.8 0 0 1-1.1-.8l.7-4.3a.8.8 0 0 0-.2-.7l-3.1-3a.8.8 0 0 1 .4-1.4l4.3-.6a.8.8 0 0 0 .6-.4z';
}
