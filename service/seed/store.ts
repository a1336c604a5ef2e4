/*
 * Builds the list of products that the store sells, once, when the module loads. Products from the
 * plan prices come first and bring their price as text, which is turned into cents; the products
 * written here bring cents, which are turned into text. Page texts and cover pictures are looked
 * up by product id, so an id has to be spelled the same in each table.
 */
import type { StoreItem } from '../../contract/credit-builder.ts';
import { centsOf, showMoney } from '../core/cents.ts';
import { storeProducts } from '../figures/plan-prices.ts';

interface Sold extends StoreItem {
  cents: number;
  content: string;
}

/** What a product's page says besides its name and price. */
const details: Record<string, Pick<Sold, 'type' | 'description' | 'content' | 'tag'>> = {
  'budget-workbook': {
    type: 'Workbook',
    description: 'Twelve pages to plan a month, and to see at its end how it went.',
    content: 'Write down what comes in. Then give every dollar a task before the month begins.',
  },
  'credit-basics': {
    type: 'Course',
    tag: 'Popular',
    description: 'What a credit score is made of, and which habits move it.',
    content: 'Lesson one: pay on time. Payment history counts more than anything else.',
  },
};

/**
 * Prices are whole cents, so 950 is $9.50. The description serves as the content of the product's
 * page, too.
 */
const more: [id: string, name: string, cents: number, type: string, description: string, tag?: string][] = [
  ['quiet-kitchen', 'The Quiet Kitchen', 950, 'Book', 'Forty dinners from what is in the cupboard.'],
  ['evening-walks', 'Evening Walks', 1_299, 'Audio', 'Ten stories, each as long as a walk around the block.'],
  ['first-home', 'A First Home', 2_450, 'Book', 'From saving for it to the day with the keys.', 'New'],
  ['small-investor', 'The Small Investor', 4_900, 'Course', 'Funds, fees and patience, in eight lessons.'],
];

/**
 * The shape uses the same 240 by 160 box as the background and is drawn second, so it lies on top.
 * The encoding is needed because a bare # in a colour would start the URL's fragment and cut the
 * picture off: #f3e3d3 goes in as %23f3e3d3.
 */
const cover = (paper: string, ink: string, shape: string): string =>
  `data:image/svg+xml,${encodeURIComponent(
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 240 160"><path fill="${paper}" d="M0 0h240v160H0z"/><path fill="${ink}" d="${shape}"/></svg>`,
  )}`;

const covers: Partial<Record<string, string>> = {
  'quiet-kitchen': cover(
    '#f3e3d3',
    '#b4552d',
    'M60 76h120a60 48 0 0 1-120 0zM84 60h8v-20h-8zM116 60h8v-28h-8zM148 60h8v-20h-8z',
  ),
  'evening-walks': cover(
    '#1f2a4d',
    '#e8c66a',
    'M168 30a22 22 0 1 0 20 32 26 26 0 0 1-20-32zM0 160 70 90l40 34 50-44 80 80z',
  ),
  'first-home': cover('#dcebe2', '#2f6b4f', 'm120 34 60 44h-12v48h-32V96h-32v30H72V78H60z'),
};

/**
 * Everything but digits and dots is dropped before a price is read, so a text like $1,299.50
 * becomes 1299.50. An id without details becomes a Book with empty texts. A missing tag or cover
 * leaves its key out altogether, as with small-investor, which has neither.
 */
export const storeItems: Sold[] = [
  ...storeProducts.map(({ id, title, price }) => ({
    id,
    name: title,
    displayPrice: String(price),
    cents: centsOf(Number(String(price).replace(/[^\d.]/g, ''))),
    ...(details[id] ?? { type: 'Book', description: '', content: '' }),
  })),
  ...more.map(([id, name, cents, type, description, tag]) => ({
    id,
    name,
    cents,
    displayPrice: showMoney(cents),
    type,
    description,
    content: description,
    ...(tag && { tag }),
    ...(covers[id] && { logoUrl: covers[id] }),
  })),
];
