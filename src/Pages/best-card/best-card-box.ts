import { Component, input, output } from '@angular/core';
import type { BestOfSection } from '../../../contract/best-of.ts';
import { TouchGestures } from '../../shared/directives/touch-gestures';
import { ngBestCard } from './best-card';

/** The picks for one purpose, and the way to the list that they were chosen from. */
@Component({
  selector: 'best-card-box',
  imports: [ngBestCard, TouchGestures],
  template: `
    <section [attr.aria-labelledby]="section().LINK_URL">
      <div class="head">
        <h2 tabindex="-1" [id]="section().LINK_URL">{{ section().LINK_NAME }}</h2>
        <button class="qf-link qf-support" type="button" (click)="scrollToDis.emit()">Ad Disclosure</button>
      </div>
      <p class="qf-support qf-muted">{{ section().COMMENT }}</p>
      @for (card of section().cards; track card.ID) {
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
    section {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 12px;
    }
    .head {
      display: flex;
      align-items: baseline;
      justify-content: space-between;
      gap: 12px;
      padding: 8px 4px 0;
    }
    h2 {
      margin: 0;
      scroll-margin-top: 68px;
      outline: none;
      font-size: 1.25rem;
      font-weight: 640;
      line-height: 1.3;
    }
    button {
      flex: none;
    }
    p {
      margin: -8px 4px 0;
    }
    .more {
      justify-self: center;
    }
  `,
})
export class ngBestCardBox {
  readonly section = input.required<BestOfSection>();
  /** How many begin open; the others are rows. */
  readonly full_boxes = input(3);
  readonly scrollToDis = output();
}
