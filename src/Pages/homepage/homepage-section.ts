/*
 * Renders tiles and the titled groups that hold them. A tile cancels the link's own navigation and
 * emits its record instead, and the group that receives it opens the address in a new tab. The
 * wide tile inherits this behaviour and differs only in its template and selector. The button for
 * adding a transaction just reports the click, so the work and the busy state belong to the
 * parent.
 */
import { booleanAttribute, Component, input, output } from '@angular/core';
import add from '@phosphor-icons/core/regular/plus-circle.svg';
import { pageParts } from '../../shared/forms/page-parts';
import type { SectionKey, TileRecord } from './homepage-layout';

/**
 * An empty link is ignored, because window.open would otherwise open a blank tab.
 */
export function openTile(link: string): void {
  if (link) window.open(link, '_blank');
}

/** A tile of a section. */
@Component({
  selector: 'homepage-item',
  imports: [pageParts],
  template: `
    <a [href]="data().link" (click)="$event.preventDefault(); itemClicked()">
      @if (data().icon) {
        <span class="qf-tile" [class]="data().class"><qf-icon [src]="data().icon" /></span>
      }
      @if (data().label) {
        <span>{{ data().label }}</span>
      }
    </a>
  `,
  styleUrl: 'homepage-item.scss',
})
export class HomePageItem {
  readonly data = input.required<TileRecord>();
  /**
   * The tile opens nothing itself, so a parent that doesn't listen gets a tile whose click has no
   * effect.
   */
  readonly onClicked = output<TileRecord>();

  protected itemClicked(): void {
    this.onClicked.emit(this.data());
  }
}

/** The tile for the member's own money. It is as wide as the page. */
@Component({
  selector: 'homepage-cofferly',
  imports: [pageParts],
  template: `
    <a [href]="data().link" (click)="$event.preventDefault(); itemClicked()">
      @if (data().icon) {
        <span class="qf-tile" [class]="data().class"><qf-icon [src]="data().icon" /></span>
      }
      @if (data().label) {
        <span>{{ data().label }}</span>
      }
      <qf-plume kind="whole" />
    </a>
  `,
  styleUrl: 'homepage-item.scss',
})
export class HomePageCofferly extends HomePageItem {}

/** A group of tiles with a heading. */
@Component({
  selector: 'homepage-section',
  imports: [HomePageItem, pageParts],
  template: `
    <section [attr.aria-labelledby]="title() + '-title'">
      <h2 [id]="title() + '-title'">{{ title() }}</h2>
      @if (headline()) {
        <p>{{ headline() }}</p>
      }
      <div class="tiles">
        @for (item of items(); track $index) {
          <homepage-item [data]="item" (onClicked)="Open($event)" />
        }
      </div>
      @if (show_add_transaction_btn()) {
        <button class="qf-button tonal" type="button" [busy]="busy()" (click)="onAddTransaction.emit(true)">
          <qf-icon [src]="add" />
          Add Transaction
        </button>
      }
    </section>
  `,
  styleUrl: 'homepage-section.scss',
})
export class HomePageSection {
  /**
   * Serves as the heading and as the start of its id, so two groups with the same title on one
   * page would have clashing ids.
   */
  readonly title = input.required<SectionKey>();
  readonly items = input.required<readonly TileRecord[]>();
  readonly headline = input('');
  /**
   * booleanAttribute turns undefined into false, so an optional flag can be bound directly, and
   * the bare attribute counts as true.
   */
  readonly show_add_transaction_btn = input(false, { transform: booleanAttribute });
  readonly busy = input(false);
  readonly onAddTransaction = output<true>();

  protected readonly add = add;

  protected Open({ link }: TileRecord): void {
    openTile(link);
  }
}
