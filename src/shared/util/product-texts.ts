import { isUnsafeKey } from './objects';
import { isNullorUndefined, isNumber, isObject } from './types';

/** The heading of a list of products, as markup. */
export function generateListTitle(data: unknown): string {
  if (!isObject(data)) {
    console.error('Invalid data type passed to generateListTitle. Expected an object.');
    return '';
  }
  const title = String(data['title'] ?? '');
  const style = String(data['titlestyle'] ?? '');
  if (/^h[1-6]$/.test(style)) return `<${style}>${title}</${style}>`;
  const [, size] = /^h2-(small|big)$/.exec(style) ?? [];
  return size ? `<h2 class="${size}">${title}</h2>` : `<div class="ccl-title">${title}</div>`;
}

const whole = (value: unknown): number => parseInt(String(value).trim(), 10);

/** How many questions about a product have a complete answer. */
export function getNumOfFullQna(data: unknown): number {
  if (!isObject(data)) return 0;
  const { NUM_FULL_TOP_QA: first, NUM_FULL_TOP_TEN_QA: second } = data;
  return whole(String(first ?? '') ? first : second) || 0;
}

/** How many questions there are; null if the data doesn't say. */
export function getQuestionsCount(data: unknown): number | null {
  if (!isObject(data)) return null;
  const counts = ['NUM_TOP_TEN_QA', 'NUM_TOP_TEN_QAS', 'NUM_TOP_QA'].map((key) => data[key]);
  const value = counts.find((count) => !isNullorUndefined(count));
  const count = isNumber(value) ? value : whole(value);
  return count >= 0 ? count : null;
}

/** Keys and values of one customer need. `all` holds the name of the need. */
type Rating = Record<string, number | string>;

export interface RatingsInfo {
  ratings: Record<string, Rating>;
  max_qf_rating: number;
  terms?: Record<string, number>;
}

/**
 * Reads "need|key|value|term, …". The need with the highest total becomes the product's overall rating, under `all`.
 */
export function parseRatingsInfo(text: string): RatingsInfo {
  const ratings: Record<string, Rating> = {};
  const terms: Record<string, number> = {};
  for (const entry of text.split(',')) {
    const [need = '', key, value, term] = entry.split('|').map((part) => part.trim());
    if (!key || value === undefined || isUnsafeKey(need) || isUnsafeKey(key)) continue;
    (ratings[need] ??= {})[key] = Number.parseFloat(value);
    if (term !== undefined) terms[need] = whole(term);
  }
  let [best, max_qf_rating] = ['', 0];
  for (const [need, { total }] of Object.entries(ratings)) {
    if (Number(total) > max_qf_rating) [best, max_qf_rating] = [need, Number(total)];
  }
  const all = ratings[best] ?? {};
  all['need_name_alias'] = best;
  ratings['all'] = all;
  return { ratings, max_qf_rating, ...(Object.keys(terms).length && { terms }) };
}
