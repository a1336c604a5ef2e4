import { centsOf } from '../core/cents.ts';

/** After the date, there can be a time or, from brokers, "as of" another day, but not the other end of a period. */
const numbers = /^(\d{1,4})[/.-](\d{1,2})[/.-](\d{1,4})(?:(?:T|,? )[^/]*| as of \S+)?$/;
const months = ['jan', 'feb', 'mar', 'apr', 'may', 'jun', 'jul', 'aug', 'sep', 'oct', 'nov', 'dec'];

/** How each format is written, and the order of its parts. */
const formats: Record<string, [form: RegExp, order: string]> = {
  'MM/DD/YYYY': [numbers, 'mdy'],
  'DD/MM/YYYY': [numbers, 'dmy'],
  'YYYY-MM-DD': [numbers, 'ymd'],
  'MMM DD, YYYY': [/^([a-z]{3})[a-z]*\.?\s+(\d{1,2}),?\s+(\d{4})(?:,?\s|$)/i, 'mdy'],
  'DD MMM YYYY': [/^(\d{1,2})[\s-]+([a-z]{3})[a-z]*\.?,?[\s-]+(\d{4}|\d{2})(?:,?\s|$)/i, 'dmy'],
  YYYYMMDD: [/^(\d{4})(\d\d)(\d\d)$/, 'ymd'],
};
export const dateFormats = Object.keys(formats);

const weekday = /^(?:mon|tue|wed|thu|fri|sat|sun)[a-z]*\.?,?\s+/i;

/** "YYYY-MM-DD", or null if the text isn't a date in this format. */
export function readDay(text: string, format: string): string | null {
  const [form, order] = formats[format] ?? [numbers, 'mdy'];
  const parts = form.exec(text.trim().replace(weekday, ''))?.slice(1);
  if (!parts) return null;
  const part = (letter: string): string => parts[order.indexOf(letter)] ?? '';
  const year = part('y').length === 2 ? `20${part('y')}` : part('y');
  const month = /\d/.test(part('m')) ? part('m') : String(months.indexOf(part('m').toLowerCase()) + 1);
  const day = `${year}-${month.padStart(2, '0')}-${part('d').padStart(2, '0')}`;
  const date = new Date(day);
  return year.length === 4 && !Number.isNaN(date.getTime()) && date.toISOString().startsWith(day) ? day : null;
}

/**
 * A comma or a point before three digits separates thousands, and one before the last two is the decimal mark. So is a
 * point before four or more.
 */
const number =
  /^(?:\d*[.,]\d\d?|\d*\.\d{4,}|\d+|[1-9]\d{0,2}(?:(?:,\d{3})+(?:\.\d\d?|\.\d{4,})?|(?:\.\d{3})+(?:,\d\d?)?))$/;

/** Between thousands, some banks write a space or an apostrophe. */
const gap = /(?<=\d)[\s'’](?=\d{3}(?!\d))/g;

/** Stands behind an amount that came in ("CR") or was spent ("DR"). Cards often mark only what came in. */
export const mark = /(?<=\d)\s*([cd])r\.?$/i;

const currency = /^usd?\s*(?=\W|\d)|\s*usd$/i;

/**
 * Reads an amount; null if the text isn't one. These are negative: "-$8.40", "$-8.40", "8.40-", "($8.40)", "$(8.40)" and
 * "8.40 CR".
 */
export function readAmount(text: string): number | null {
  const [, before = '', inside = '', digits = '', after = ''] =
    /^([-+−(]?)\s*(?:\$\s*)?(?:([-+−(])\s*)?([\d.,]+)\s*([-−)]?)$/.exec(
      text.trim().replace(mark, '').replace(currency, '').replace(gap, '').replace('–', '-'),
    ) ?? [];
  const came_in = mark.exec(text.trim())?.[1]?.toLowerCase() === 'c';
  const sign = (before + inside + after + (came_in ? '-' : '')).replace('−', '-');
  if (!number.test(digits) || !['', '+', '-', '()'].includes(sign)) return null;
  const amount = centsOf(Number(digits.replace(/[.,](?=\d{3}(?!\d))/g, '').replace(',', '.'))) / 100;
  return sign === '-' || sign === '()' ? -amount : amount;
}

const types = {
  income: /^(?:\+$|(credit|cr?|deposit|income|refund|received)\b)/i,
  spending: /^(?:[-−]$|(debit|dr?|withdrawal|expense|purchase|sale|payment|fee|atm|check)\b)/i,
};

/** 1 for money that came in, -1 for money that was spent; null if the text says neither. */
export const directionOf = (text: string): 1 | -1 | null =>
  types.income.test(text) ? 1 : types.spending.test(text) ? -1 : null;
export const saysDirection = (text: string): boolean => directionOf(text) !== null;

export const isAmount = (text: string): boolean => readAmount(text) !== null;
/** Of what went out and what came in, some banks write a dash for the one that is missing. */
export const isAmountOrDash = (text: string): boolean => /^(?:\$\s*)?[-–]$/.test(text) || isAmount(text);
export const isDay = (text: string): boolean => dateFormats.some((format) => readDay(text, format));
