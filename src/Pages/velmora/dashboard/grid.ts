import Draggabilly from 'draggabilly';
import Packery from 'packery';
import {
  type Card,
  columnOf,
  columnWidthFor,
  countOf,
  findEmptyColumn,
  findItemToMove,
  lastColumnFor,
  type Grid,
  needsFill,
  type Place,
  scrollSpeed,
} from './grid-layout';

interface Options {
  scroller: HTMLElement;
  draggable: boolean;
  /** Called when the member has moved a card. */
  onMoved: (places: Place[]) => void;
}

const gutter = 20;
const idOf = (element: HTMLElement): string => element.dataset['id'] ?? '';

/** Arranges the cards in columns and lets the member drag them. */
export class WidgetGridLayout {
  private readonly _packery: Packery;
  private readonly _draggables = new Map<HTMLElement, Draggabilly>();
  private readonly _sizes = new ResizeObserver(() => this.Shift());
  private readonly _column_width = columnWidthFor(innerWidth);
  private readonly _columns: number;
  private _frame = 0;

  constructor(
    private readonly _container: HTMLElement,
    places: Place[],
    private readonly _options: Options,
  ) {
    this._columns = countOf(this._Grid());
    this._packery = new Packery(_container, {
      itemSelector: '.dsh-card-box',
      gutter,
      columnWidth: this._column_width,
      transitionDuration: 0,
      resize: false,
      initLayout: false,
    });
    this._packery.layout();
    this._Restore(places);
    this._packery.on('dragItemPositioned', () => setTimeout(() => this._Moved()));
    this._Watch();
  }

  /** Whether the window's width has changed so much that the columns no longer fit. */
  get outdated(): boolean {
    return columnWidthFor(innerWidth) !== this._column_width || countOf(this._Grid()) !== this._columns;
  }

  /** The heights of cards have changed: closes the gaps, without moving cards to other columns. */
  Shift(): void {
    cancelAnimationFrame(this._frame);
    this._frame = requestAnimationFrame(() => {
      if ([...this._draggables.values()].some(({ isDragging }) => isDragging)) return;
      this._Watch(); // a card's header and its handle may be rendered later than the card
      this._packery.shiftLayout();
    });
  }

  /** Cards were added, removed or reordered. New ones start in the shortest column. */
  Reload(places: Place[]): void {
    const stood = new Map(this._packery.items.map(({ element, rect }) => [element, rect.x]));
    const { x } = findEmptyColumn(this._Cards(), this._Grid());
    this._packery.reloadItems(); // this drops their positions
    for (const { element, rect } of this._packery.items) rect.x = stood.get(element) ?? x;
    this._Watch();
    this._Restore(places);
  }

  Places(): Place[] {
    this._packery.sortItemsByPosition();
    return this._packery.items.map(({ element, rect }) => ({
      id: idOf(element),
      // With a single column, we don't know the card's column on a wider screen.
      column: this._column_width ? columnOf(rect, this._Grid()) : undefined,
    }));
  }

  /** The column of a card; undefined if there is only one. */
  ColumnOf(id: string): number | undefined {
    const item = this._packery.items.find(({ element }) => idOf(element) === id);
    return item && this._columns > 1 ? columnOf(item.rect, this._Grid()) : undefined;
  }

  Destroy(): void {
    cancelAnimationFrame(this._frame);
    this._sizes.disconnect();
    this._draggables.forEach((draggable) => draggable.destroy());
    this._packery.destroy();
  }

  /** Moves each card to its stored column. The order alone could lead to different columns. */
  private _Restore(places: Place[]): void {
    const grid = this._Grid();
    const stored = new Map(places.map(({ id, column }) => [id, column]));
    // The columns were chosen in a wider window, so they are ignored.
    const is_narrow = places.some(({ column = 0 }) => column >= this._columns);
    for (const { element, rect } of this._packery.items) {
      const column = is_narrow ? undefined : stored.get(idOf(element));
      // A card that has grown may not fit where it was.
      const first = Math.min(column ?? columnOf(rect, grid), lastColumnFor(element.offsetWidth, grid));
      if (this._column_width) rect.x = first * (this._column_width + gutter);
    }
    this._packery.shiftLayout();
    this._Fill();
  }

  private _Grid(): Grid {
    return { columnWidth: this._column_width, gutter, width: this._container.clientWidth + gutter };
  }

  private _Cards(): (Card & { element: HTMLElement })[] {
    return this._packery.items.map(({ element, rect: { x, y, width, height } }) => ({ x, y, width, height, element }));
  }

  private _Fill(): void {
    const cards = this._Cards();
    const grid = this._Grid();
    if (!needsFill(cards, grid)) return;
    const { index, columns, x, y } = findEmptyColumn(cards, grid);
    const card = findItemToMove(index, columns, grid);
    if (card) this._packery.fit(card.element, x, y);
  }

  private _Watch(): void {
    for (const { element } of this._packery.items) {
      this._sizes.observe(element);
      if (this._options.draggable && !this._draggables.has(element)) this._Attach(element);
    }
    for (const element of this._draggables.keys()) if (!element.isConnected) this._draggables.delete(element);
  }

  private _Attach(element: HTMLElement): void {
    if (!element.querySelector('.widg-drag-handle')) return;
    const { scroller } = this._options;
    const draggable = new Draggabilly(element, { handle: '.widg-drag-handle' });
    let begun = 0;
    draggable.on('dragStart', () => (begun = scroller.scrollTop));
    draggable.on('pointerMove', (_event, { clientY }, vector) => {
      if (!draggable.isDragging) return;
      scroller.scrollTop += scrollSpeed(clientY, innerHeight);
      vector.y += scroller.scrollTop - begun;
    });
    this._packery.bindDraggabillyEvents(draggable);
    this._draggables.set(element, draggable);
  }

  private _Moved(): void {
    this._options.onMoved(this.Places());
  }
}
