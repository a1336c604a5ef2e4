/*
 * Shows a card's picture, or draws one if there is no address for it. The drawing has nothing
 * random in it: the issuer's name sets the color and the initials, and the card's name sets the
 * strokes, so a card looks the same wherever it appears.
 */
import { Component, computed, input } from '@angular/core';
import { plume } from '../util/quill';
import type { CreditCard } from './credit-card';

/**
 * The styles must define `--qf-chart-1` to `--qf-chart-6`, since `color` can pick each of them.
 */
const colors = 6;
/**
 * Adds up character codes: "AB" gives 65 + 66 = 131. The order of the letters makes no difference.
 */
const sum = (text: string): number => [...text].reduce((total, sign) => total + sign.charCodeAt(0), 0);

/** The card's picture. If there is none, one is drawn in the issuer's color. The card's name is next to it. */
@Component({
  selector: 'card-art',
  template: `
    @if (picture(); as address) {
      <img alt="" [src]="address" />
    } @else {
      <svg viewBox="0 0 86 54" [style.--color]="color()">
        <rect width="86" height="54" />
        @for (stroke of strokes(); track $index) {
          <path [attr.d]="stroke" />
        }
        <rect class="chip" x="9" y="20" width="11" height="9" rx="2.5" />
        <text x="9" y="14">{{ initials() }}</text>
      </svg>
    }
  `,
  styles: `
    :host {
      color-scheme: light; /* the same in light and dark mode */
      flex: none;
      align-self: start;
      display: block;
      margin-top: 2px;
      width: 80px;
      aspect-ratio: 86 / 54;
      overflow: hidden;
      border-radius: 7px;
    }
    img,
    svg {
      display: block;
      width: 100%;
      aspect-ratio: inherit; /* In a table, Safari doesn't know how high 100% is. */
    }
    rect {
      fill: var(--color);
    }
    path {
      fill: var(--qf-on-primary);
      opacity: 0.22;
    }
    .chip {
      fill: #f2d9b8;
    }
    text {
      fill: var(--qf-on-primary);
      font: 680 8px var(--qf-font);
    }
  `,
  host: { 'aria-hidden': 'true' },
})
export class CardArt {
  readonly card = input.required<CreditCard>();

  protected readonly picture = computed(() => this.card().getImageSrc(152));
  /**
   * A sum of 131 leaves 5 when divided by 6, and adding 1 gives `--qf-chart-6`. Without that 1,
   * the numbers would start at 0.
   */
  protected readonly color = computed(() => `var(--qf-chart-${(sum(this.card().getIssuer()) % colors) + 1})`);
  /**
   * "Fieldstone Bank" gives "FB", and "Clearwater Credit Union" is cut from "CCU" to "CC". The
   * default covers the empty pieces that double spaces leave behind.
   */
  protected readonly initials = computed(() =>
    this.card()
      .getIssuer()
      .split(' ')
      .map(([first = '']) => first)
      .join('')
      .slice(0, 2),
  );
  protected readonly strokes = computed(() => {
    // Ranges from 0 to 4. A turn of 3 gives the points [35, 60] and [13, 62] and, being odd, drops
    // the 0.9 from the list.
    const turn = sum(this.card().getName()) % 5;
    return plume([20 + turn * 5, 60], 66, [4 + turn * 3, 62], 9, [0.9, 1, 0.95, 0.8].slice(turn % 2));
  });
}
