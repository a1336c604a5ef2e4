/** The rules for arranging cards in columns. They work with plain rectangles. */
export interface Card {
  x: number;
  y: number;
  width: number;
  height: number;
}

export interface Grid {
  columnWidth: number;
  gutter: number;
  /** The width without padding, but including a gutter after the last column. */
  width: number;
}

export interface Place {
  id: string;
  /** undefined if there is only one column. */
  column: number | undefined;
}

interface Column<C> {
  height: number;
  items: C[];
}

/** The width of a column, by the maximum width of the window. 0 means a single column that fills the screen. */
const breakpoints = [
  { window: Infinity, width: 360 },
  { window: 820, width: 340 },
  { window: 768, width: 0 },
];

export const columnWidthFor = (window_width: number): number =>
  breakpoints.filter(({ window }) => window > window_width).at(-1)?.width ?? 0;

const pitch = ({ columnWidth, gutter }: Grid): number => columnWidth + gutter;
export const countOf = (grid: Grid): number =>
  grid.columnWidth ? Math.max(1, Math.floor(grid.width / pitch(grid))) : 1;
export const columnOf = (card: Card, grid: Grid): number =>
  grid.columnWidth ? Math.floor((card.x + 1) / pitch(grid)) : 0;

/** The last column in which a card of this width can start. */
export const lastColumnFor = (card_width: number, grid: Grid): number =>
  Math.max(0, countOf(grid) - Math.max(1, Math.round(card_width / pitch(grid))));

function columnsOf<C extends Card>(cards: readonly C[], grid: Grid): Column<C>[] {
  const columns = Array.from({ length: countOf(grid) }, (): Column<C> => ({ height: 0, items: [] }));
  for (const card of cards) {
    const column = columns[columnOf(card, grid)];
    if (!column) continue;
    column.height = Math.max(column.height, card.y + card.height);
    column.items.push(card);
  }
  return columns;
}

/** The shortest column and the position for the next card in it. If several are equally short, the leftmost wins. */
export function findEmptyColumn<C extends Card>(
  cards: readonly C[],
  grid: Grid,
): { index: number; columns: Column<C>[]; x: number; y: number } {
  const columns = columnsOf(cards, grid);
  const heights = columns.map(({ height }) => height);
  const index = heights.indexOf(Math.min(...heights));
  return { index, columns, x: index * pitch(grid), y: heights[index] ?? 0 };
}

/** The lowest single-column card in the first other column that has at least two cards. */
export function findItemToMove<C extends Card>(index: number, columns: Column<C>[], grid: Grid): C | null {
  const source = columns.find(({ items }, i) => i !== index && items.length > 1);
  const fitting = source?.items.filter(({ width }) => width <= pitch(grid)) ?? [];
  return fitting.toSorted((a, b) => b.y - a.y)[0] ?? null;
}

/** Whether a column is empty although another one has cards to spare. */
export function needsFill(cards: readonly Card[], grid: Grid): boolean {
  const columns = columnsOf(cards, grid);
  const wide = cards.some(({ width }) => width > pitch(grid));
  return (
    columns.length > 1 &&
    columns.some(({ items }) => !items.length) &&
    columns.some(({ items }) => items.length > 1) &&
    !wide
  );
}

/** How far the page scrolls with each move of a card near the top or bottom edge. */
export function scrollSpeed(clientY: number, window_height: number): number {
  const [top, bottom, fastest] = [150, 100, 30];
  if (clientY <= top) return -fastest * (1 - clientY / top);
  const below = window_height - clientY;
  return below <= bottom ? fastest * (1 - below / bottom) : 0;
}

/** Moves a card up or down within its column. At the end of the column, it moves to the column of the next card. */
export function moveBy(places: readonly Place[], id: string, by: number): Place[] | null {
  const from = places.findIndex((entry) => entry.id === id);
  const own = places[from];
  let to = from + by;
  while (places[to] && places[to]?.column !== own?.column) to += by;
  if (!places[to]) to = from + by;
  const neighbor = places[to];
  return own && neighbor ? places.toSpliced(from, 1).toSpliced(to, 0, { id, column: neighbor.column }) : null;
}

/** Sorts cards by their places. Cards without one keep their positions. */
export function arranged<C extends { id: string }>(cards: readonly C[], places: readonly Place[]): C[] {
  const ids = places.map(({ id }) => id);
  const sorted = cards.filter(({ id }) => ids.includes(id)).toSorted((a, b) => ids.indexOf(a.id) - ids.indexOf(b.id));
  return cards.map((card) => (ids.includes(card.id) ? (sorted.shift() ?? card) : card));
}
