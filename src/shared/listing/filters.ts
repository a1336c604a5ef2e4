import type { NumberStyle } from '../forms/number/number-input';
import type { Pair } from '../forms/number/slider';

export interface Choice {
  value: string;
  text: string;
  /** In its tag, where there is less room. */
  short?: string;
  /** What a sign beside it explains. */
  tip?: string;
  /** Depends on who the member is, which they say once. */
  eligible?: true;
}

interface Common {
  /** Its name in the page's address and in the request. */
  id: string;
  title: string;
  /** What holds until the member changes it. */
  value: string;
  /** Its tag, where that isn't what was chosen. Without a text it has none. */
  tag?: string;
  /** All figures of the list depend on it: it has a place beside the list, changed or not. */
  front?: true;
  /** Shown once the member asks for more filters. */
  extra?: true;
  /** Stands below its choices. */
  link?: { text: string; address: string };
  /** Only shown while this holds. */
  when?: (values: FilterValues) => boolean;
}

/**
 * One filter of a list. Its value is a text: the choice, the amount, or several with "," between them.
 *
 * - "any": products with one of the ticked choices. Without a tick it holds nothing back.
 * - "all": products that have each of them, and so each is a tag of its own.
 */
export type Filter<C extends Choice = Choice> = Common &
  (
    | { kind: 'any' | 'all' | 'one'; choices: readonly C[] }
    | { kind: 'amount'; min: number; max: number; look?: NumberStyle }
    | { kind: 'place' }
    | { kind: 'range'; range: Pair; step: number; text: (pair: Pair) => string }
  );

export type ChoiceFilter = Extract<Filter, { choices: unknown }>;

export type FilterValues = Readonly<Record<string, string>>;

/** A filter that was changed, in a few words. */
export interface FilterTag {
  /** The filter's id; of an "all" filter with "/" and the choice. */
  id: string;
  text: string;
}

export const partsOf = (value: string): string[] => value.split(',').filter(Boolean);

export const defaultValues = (filters: readonly Filter[]): FilterValues =>
  Object.fromEntries(filters.map(({ id, value }) => [id, value]));

/** "12,60": a part that is missing or no number falls back to the filter's own. */
export function pairOf(text: string, { range: [low, high], value }: Filter & { kind: 'range' }): Pair {
  const [first = low, last = high] = partsOf(value).map(Number);
  const [from, to] = text.split(',').map((part) => Number(part.trim()));
  const inside = (number: number): number => Math.min(high, Math.max(low, number));
  const pair = [inside(from || first), inside(to || last)] as const;
  return pair[0] <= pair[1] ? pair : [pair[1], pair[0]];
}

/** An amount is brought to the nearest one that is allowed. */
const amountIn = (value: number | null, { min, max }: Filter & { kind: 'amount' }): number =>
  Math.min(max, Math.max(min, value ?? min));

/** What an address says, or null where it says nothing that the filter knows. */
function known(filter: Filter, text: string): string | null {
  switch (filter.kind) {
    case 'amount':
      return text.trim() && Number.isFinite(Number(text)) ? String(amountIn(Number(text), filter)) : null;
    case 'place':
      return text.trim().slice(0, 80);
    case 'range':
      return pairOf(text, filter).join(',');
    case 'one':
      return filter.choices.some(({ value }) => value === text) ? text : null;
    default: {
      const asked = partsOf(text);
      const found = filter.choices.map(({ value }) => value).filter((value) => asked.includes(value));
      return found.length || filter.kind === 'all' ? found.join(',') : null;
    }
  }
}

/** The values that an address stands for. `start`: what holds where it says nothing. */
export const readFilters = (
  filters: readonly Filter[],
  query: Readonly<Record<string, string | undefined>>,
  start: FilterValues,
): FilterValues =>
  Object.fromEntries(
    filters.map((filter) => {
      const text = query[filter.id];
      return [filter.id, (text === undefined ? null : known(filter, text)) ?? start[filter.id] ?? filter.value];
    }),
  );

/** Only what differs from `start`: an untouched filter stands in no address and no request. */
export const changedFrom = (start: FilterValues, values: FilterValues): Record<string, string> =>
  Object.fromEntries(Object.entries(values).filter(([id, value]) => value !== start[id]));

/** What is left open when the member is done: a list without any tick is untouched, no amount is the smallest one. */
export const settled = (filters: readonly Filter[], values: FilterValues): FilterValues =>
  Object.fromEntries(
    filters.map((filter) => {
      const value = values[filter.id];
      if (filter.kind === 'amount') return [filter.id, String(amountIn(value ? Number(value) : null, filter))];
      return [filter.id, value || filter.value];
    }),
  );

/** One choice ticked or not, in the order of the list. */
export function ticked({ choices }: ChoiceFilter, value: string, choice: string, on: boolean): string {
  const before = partsOf(value);
  return choices
    .map((one) => one.value)
    .filter((one) => (one === choice ? on : before.includes(one)))
    .join(',');
}

const dollars = (text: string): string => `$${Number(text).toLocaleString('en-US')}`;

/** A filter's value in a few words. */
export function textOf(filter: Filter, value: string): string {
  if (filter.kind === 'amount') return `${filter.title}: ${dollars(value)}`;
  if (filter.kind === 'place') return `Near ${value}`;
  if (filter.kind === 'range') return filter.text(pairOf(value, filter));
  const chosen = partsOf(value);
  return filter.choices
    .filter((choice) => chosen.includes(choice.value))
    .map(({ text, short = text }) => short)
    .join(', ');
}

export const tagsOf = (filters: readonly Filter[], values: FilterValues): FilterTag[] =>
  filters.flatMap((filter): FilterTag[] => {
    const value = values[filter.id] ?? filter.value;
    if (value === filter.value || filter.tag === '' || filter.when?.(values) === false) return [];
    if (filter.kind !== 'all') return [{ id: filter.id, text: filter.tag ?? textOf(filter, value) }];
    return partsOf(value).map((one) => ({ id: `${filter.id}/${one}`, text: textOf(filter, one) }));
  });

/** The filter behind a tag is as it was before. */
export function withoutTag(filters: readonly Filter[], values: FilterValues, tag: string): FilterValues {
  const [id = '', choice] = tag.split('/');
  const filter = filters.find((one) => one.id === id);
  if (!filter) return values;
  const value =
    filter.kind === 'all' && choice !== undefined ? ticked(filter, values[id] ?? '', choice, false) : filter.value;
  return { ...values, [id]: value };
}
