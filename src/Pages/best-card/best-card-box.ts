import { Component, input, output } from '@angular/core';
import type { BestOfSection } from '../../../contract/best-of.ts';
import { OffersHead } from '../../shared/cards/offers-head';
import { TouchGestures } from '../../shared/directives/touch-gestures';
import { ngBestCard } from './best-card';

/** The picks for one purpose, with a link to the full list that they were chosen from. */
@Component({
  selector: 'best-card-box',
  imports: [ngBestCard, OffersHead, TouchGestures],
  template: `
    <section class="qf-group tight" [attr.aria-labelledby]="section().LINK_URL">
      <offers-head [key]="section().LINK_URL" (disclosure)="scrollToDis.emit()">{{ section().LINK_NAME }}</offers-head>
      <p class="qf-support qf-muted">{{ section().COMMENT }}</p>
      @for (card of painted() ? section().cards : []; track card.ID) {
        <best-card
          [card]="card"
          [section]="section().LINK_URL"
          [total_items]="section().cards.length"
          [version]="$index < full_boxes() ? 2 : 1"
        />
      }
      @if (section().sectionlink; as address) {
        <a class="qf-link more" zing-url [href]="address">{{ section().sectionlinkname }}</a>
      }
    </section>
  `,
  styles: `
    p {
      margin: -8px 4px 0;
      break-after: avoid;
    }
    .more {
      margin-inline: auto;
      break-before: avoid;
    }
  `,
})
export class ngBestCardBox {
  readonly section = input.required<BestOfSection>();
  /** How many boxes start expanded; the rest are collapsed to rows. */
  readonly full_boxes = input(3);
  /** False as long as there is only the heading. */
  readonly painted = input.required<boolean>();
  readonly scrollToDis = output();
}
