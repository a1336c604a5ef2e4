/*
 * Shows spending entries as buttons in a carousel, two to a page, and hands a tapped entry to the
 * parent through onOpen; it opens nothing itself. The tile has the merchant's logo if there is
 * one, and otherwise a category mark. When an image fails to load, _Broken records the entry's id
 * in the broken signal, and the template then swaps that logo for the mark.
 */
import { Component, input, output, signal } from '@angular/core';
import type { SpendingEntry } from '../../../../contract/spending-trimmer.ts';
import { CategoryMark } from '../../../shared/categories/category-mark';
import { NGCarousel } from '../../../shared/display/carousel/ng-carousel';
import { pageParts } from '../../../shared/forms/page-parts';
import { formatTotal } from '../../../shared/util/money';

/** A card for each category or merchant. Tapping it shows details. */
@Component({
  selector: 'spending-slider',
  imports: [CategoryMark, NGCarousel, pageParts],
  template: `
    <ng-carousel
      arrows
      [attr.aria-label]="label()"
      [items-total]="entries().length"
      [carousel-options]="{ type: 'slider', perPage: 2, gap: 10 }"
    >
      @for (entry of entries(); track entry.id) {
        <button type="button" aria-haspopup="dialog" (click)="onOpen.emit(entry)">
          <span class="qf-tile" aria-hidden="true">
            @if (entry.merchantLogo && !broken().has(entry.id)) {
              <img [src]="entry.merchantLogo" alt="" loading="lazy" (error)="_Broken(entry.id)" />
            } @else {
              <category-mark [of]="entry" />
            }
          </span>
          <span class="name">{{ entry.name }}</span>
          <span class="qf-figure-md">{{ formatTotal(entry.amount) }}</span>
          <qf-delta better="down" [change]="entry.changeAmount" />
          <span class="qf-support qf-muted">{{ since() }}</span>
        </button>
      }
    </ng-carousel>
  `,
  styles: `
    button {
      display: grid;
      align-content: start;
      gap: 4px;
      width: 100%;
      height: 100%;
      padding: 14px;
      border: 0;
      border-radius: var(--qf-r-control);
      background: var(--qf-sunken);
      color: inherit;
      font: inherit;
      text-align: left;
    }
    .qf-tile {
      margin-bottom: 6px;
      overflow: hidden;
      background: var(--qf-card);
    }
    img {
      width: 100%;
    }
    .name {
      font-weight: 580;
      overflow-wrap: anywhere;
    }
  `,
})
export class SpendingSlider {
  readonly label = input.required<string>();
  readonly entries = input.required<readonly SpendingEntry[]>();
  /** The period that the change is compared with. */
  readonly since = input('');
  /**
   * Emits the entry as it was when tapped. A parent that gets new data later has to look it up
   * again.
   */
  readonly onOpen = output<SpendingEntry>();

  /**
   * Templates can only reach members of the class, so the imported function is exposed here.
   */
  protected readonly formatTotal = formatTotal;
  /** The entries whose logo failed to load. */
  protected readonly broken = signal<ReadonlySet<string>>(new Set());

  protected _Broken(id: string): void {
    // A new Set is needed because signals compare by reference: adding to the old one and
    // returning it would not count as a change, and the broken image would stay.
    this.broken.update((ids) => new Set(ids).add(id));
  }
}
