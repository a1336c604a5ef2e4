import type { StoreItem } from '../../contract/credit-builder.ts';
import { centsOf, showMoney } from '../core/cents.ts';
import { storeProducts } from './plans.ts';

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

const more: [id: string, name: string, cents: number, type: string, description: string, tag?: string][] = [
  ['quiet-kitchen', 'The Quiet Kitchen', 950, 'Book', 'Forty dinners from what is in the cupboard.'],
  ['evening-walks', 'Evening Walks', 1_299, 'Audio', 'Ten stories, each as long as a walk around the block.'],
  ['first-home', 'A First Home', 2_450, 'Book', 'From saving for it to the day with the keys.', 'New'],
  ['small-investor', 'The Small Investor', 4_900, 'Course', 'Funds, fees and patience, in eight lessons.'],
];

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
  })),
];
