/*
 * Checks the rules for arranging cards in columns with plain rectangles, so no page has to be
 * rendered. The tests for filling columns share one grid, and those for the menu write an
 * arrangement as short text.
 */
import { expect, it } from 'vitest';
import {
  type Card,
  columnWidthFor,
  findEmptyColumn,
  findItemToMove,
  lastColumnFor,
  moveBy,
  needsFill,
  scrollSpeed,
} from './grid-layout';

/**
 * A column and its gutter take 380 px, so 1140 px hold three columns, starting at 0, 380 and 760.
 */
const grid = { columnWidth: 360, gutter: 20, width: 1140 };
const card = (column: number, y: number, height = 100, width = 360): Card => ({ x: column * 380, y, width, height });

// The limits are exclusive: 768 is no longer below 768, so the entry for 820 applies and gives
// 340.
it.each([
  [390, 0],
  [767, 0],
  [768, 340],
  [1280, 360],
])('in a window of %d px a column is %d px wide', (width, column) => expect(columnWidthFor(width)).toBe(column));

// At 75 the pointer is halfway into the top zone of 150 px, which gives -30 * (1 - 75 / 150) =
// -15.
it.each([
  [0, -30],
  [75, -15],
  [150, 0],
  [400, 0],
  [750, 15],
])('with the pointer at %d of 800 it scrolls by %d', (y, speed) => expect(scrollSpeed(y, 800)).toBeCloseTo(speed));

it('moves the lowest card that fits into an empty column', () => {
  const cards = [card(0, 0), card(0, 120), card(1, 0)];
  expect(needsFill(cards, grid)).toBe(true);
  const { index, columns, x, y } = findEmptyColumn(cards, grid);
  expect([index, x, y]).toEqual([2, 760, 0]);
  expect(findItemToMove(index, columns, grid)).toBe(cards[1]);
});

// The wide card counts only for column 1, where it starts, so column 2 seems empty and only the
// check for widths above 380 prevents a move.
it.each([
  ['every column has a card', [card(0, 0), card(1, 0), card(2, 0), card(0, 120)]],
  ['no column can give one', [card(0, 0), card(1, 0)]],
  ['a wide card reaches over the empty column', [card(0, 0), card(0, 120), card(1, 0, 100, 740)]],
])('leaves the cards where they are if %s', (_, cards) => expect(needsFill(cards, grid)).toBe(false));

// 740 / 380 rounds to 2 columns, so the last start is 3 - 2 = 1. For 1500 the result would be -1
// and is raised to 0.
it.each([
  [360, 2],
  [740, 1],
  [1120, 0],
  [1500, 0],
])('a card of %d px can start in column %d at most', (width, column) =>
  expect(lastColumnFor(width, grid)).toBe(column),
);

/** "a0" means the card "a" in column 0. */
const places = (text: string) =>
  text.split(' ').map(([id = '', column]) => ({ id, column: column ? Number(column) : undefined }));

// In the first case d skips c0 and takes the place of b1. In the third, no card of column 1 is
// above b, so it takes the place and column of its neighbor a0.
it.each([
  ['a0 b1 c0 d1', 'd', -1, 'a0 d1 b1 c0'],
  ['a0 b1 c0 d1', 'a', 1, 'b1 c0 a0 d1'],
  ['a0 b1 c0 d1', 'b', -1, 'b0 a0 c0 d1'],
  ['a0 b1 c0 d1', 'c', 1, 'a0 b1 d1 c1'],
  ['a b c', 'c', -1, 'a c b'],
])('in %s the menu moves %s by %d: %s', (before, id, by, after) =>
  expect(moveBy(places(before), id, by)).toEqual(places(after)),
);

it('can’t move the first card up', () => expect(moveBy(places('a0 b1'), 'a', -1)).toBeNull());
