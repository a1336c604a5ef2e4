import type { NumberStyle } from '../forms/number/number-input';
import type { Pair } from '../forms/number/slider';

export interface Choice {
  value: string;
  text: string;
  /** A shorter text for the filter's tag. */
  short?: string;
  /** The explanation behind an icon next to the choice. */
  tip?: string;
  /** Depends on the member's answers in `EligibleOv`. */
  eligible?: true;
  /** The value of a choice that this one replaces. */
  not_with?: string;
}

interface Common {
  /** The filter's name in the page's address and in the request. */
  id: string;
  title: string;
  /** The default value. */
  value: string;
  /** The text of its tag, instead of the chosen value. If it is empty, the filter has no tag. */
  tag?: string;
  /** All figures of the list depend on this filter, so it always shows above the list. */
  front?: true;
  /** Hidden until the member asks for more filters. */
  extra?: true;
  /** Values that other filters get when the member changes this one. */
  also?: FilterValues;
  /** A link below the choices. */
  link?: { text: string; address: string };
  /** The filter is shown and applied only while this returns true. */
  when?: (values: FilterValues) => boolean;
}

/**
 * A filter of a list. Its value is a text: the choice, the amount, or several values separated by ",".
 * - "any": products that have one of the ticked choices. Without a tick, the filter has no effect.
 * - "all": products that have all ticked choices. Each choice has its own tag.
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

/** The tag of a changed filter. */
export interface FilterTag {
  /** The id of the filter. For an "all" filter, "/" and the choice follow. */
  id: string;
  text: string;
}

export const partsOf = (value: string): string[] => value.split(',').filter(Boolean);

export const defaultValues = (filters: readonly Filter[]): FilterValues =>
  Object.fromEntries(filters.map(({ id, value }) => [id, value]));

/** Reads a range such as "12,60". Missing or invalid parts are replaced by the filter's default. */
export function pairOf(text: string, { range: [low, high], value }: Filter & { kind: 'range' }): Pair {
  const [first = low, last = high] = partsOf(value).map(Number);
  const [from, to] = text.split(',').map((part) => Number(part.trim()));
  const inside = (number: number): number => Math.min(high, Math.max(low, number));
  const pair = [inside(from || first), inside(to || last)] as const;
  return pair[0] <= pair[1] ? pair : [pair[1], pair[0]];
}

/** Limits an amount to the allowed range. */
const amountIn = (value: number | null, { min, max }: Filter & { kind: 'amount' }): number =>
  Math.min(max, Math.max(min, value ?? min));

/** Reads a filter's value from the page's address; null if the value is missing or invalid. */
function validValue(filter: Filter, text: string): string | null {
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
      const requested = partsOf(text);
      const values = filter.choices.map(({ value }) => value).filter((value) => requested.includes(value));
      return values.length || filter.kind === 'all' ? values.join(',') : null;
    }
  }
}

/** Reads all filters from the page's address. Those that aren't in it get their value from `start`. */
export const readFilters = (
  filters: readonly Filter[],
  query: Readonly<Record<string, string | undefined>>,
  start: FilterValues,
): FilterValues =>
  Object.fromEntries(
    filters.map((filter) => {
      const text = query[filter.id];
      return [filter.id, (text === undefined ? null : validValue(filter, text)) ?? start[filter.id] ?? filter.value];
    }),
  );

/** The values that differ from `start`. Only these are added to the address and the request. */
export const changedFrom = (start: FilterValues, values: FilterValues): Record<string, string> =>
  Object.fromEntries(Object.entries(values).filter(([id, value]) => value !== start[id]));

/** Completes values that the member left empty: a list without a tick gets its default, an amount its minimum. */
export const settled = (filters: readonly Filter[], values: FilterValues): FilterValues =>
  Object.fromEntries(
    filters.map((filter) => {
      const value = values[filter.id];
      if (filter.kind === 'amount') return [filter.id, String(amountIn(value ? Number(value) : null, filter))];
      return [filter.id, value || filter.value];
    }),
  );

/** Adds or removes a choice, and keeps the order of the list. */
export function ticked({ choices }: ChoiceFilter, value: string, choice: string, on: boolean): string {
  const replaced = on && choices.find((entry) => entry.value === choice)?.not_with;
  const before = partsOf(value).filter((id) => id !== replaced);
  return choices
    .map((entry) => entry.value)
    .filter((id) => (id === choice ? on : before.includes(id)))
    .join(',');
}

const dollars = (text: string): string => `$${Number(text).toLocaleString('en-US')}`;

/** A filter's value as a short text. */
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
    return partsOf(value).map((choice) => ({ id: `${filter.id}/${choice}`, text: textOf(filter, choice) }));
  });

/** Resets the filter, or the single choice, that belongs to a tag. */
export function withoutTag(filters: readonly Filter[], values: FilterValues, tag: string): FilterValues {
  const [id = '', choice] = tag.split('/');
  const filter = filters.find((entry) => entry.id === id);
  if (!filter) return values;
  const value =
    filter.kind === 'all' && choice !== undefined ? ticked(filter, values[id] ?? '', choice, false) : filter.value;
  return { ...values, [id]: value };
}
