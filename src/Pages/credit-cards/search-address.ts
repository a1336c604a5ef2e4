import {
  changedFrom,
  defaultValues,
  type Filter,
  type FilterValues,
  partsOf,
  readFilters,
} from '../../shared/listing/filters';
import { cardFilters, type CardChoice, choicesOf, isCharge, sorting } from './card-filters';

const all: readonly Filter[] = [...cardFilters, sorting];
export const defaults = defaultValues(all);

/** In these filters, a single choice is written as a word. Several choices need the query. */
const alone = ['bt', 'inst'];
const flags = cardFilters.flatMap((filter) => (filter.id === 'only' ? choicesOf(filter) : []));

/** Resets filters that don't apply to the current search to their defaults. */
export const applied = (values: FilterValues): FilterValues =>
  Object.fromEntries(all.map(({ id, value, when }) => [id, when?.(values) === false ? value : (values[id] ?? value)]));

type Setting = readonly [filter: string, choice: string];

/** The settings that each word of an address stands for. */
const words: [word: string, settings: Setting[]][] = [
  // Older links use this word for the whole list.
  ['compare', []],
  ...cardFilters.flatMap((filter) =>
    choicesOf(filter).flatMap(({ uri, value }): [string, Setting[]][] => {
      const more: Setting[] = filter.id === 'rw' ? [['iw', 'rw']] : uri === 'student' ? [['mc', 'nc']] : [];
      return uri ? [[uri, [[filter.id, value], ...more]]] : [];
    }),
  ),
];

/** Returns null if the path contains an unknown word. */
function fromWords(path: string): FilterValues | null {
  const choices: Record<string, string> = {};
  for (let rest = path; rest;) {
    const match = words.find(([word]) => rest === word || rest.startsWith(`${word}-`));
    if (!match) return null;
    const [word, settings] = match;
    for (const [id, choice] of settings) {
      const is_one = cardFilters.some((filter) => filter.id === id && filter.kind === 'one');
      // If two words set the same filter, the first wins: in "good-credit-student", "student" must not change the
      // credit level.
      choices[id] = is_one ? (choices[id] ?? choice) : [choices[id], choice].filter(Boolean).join(',');
    }
    rest = rest.slice(word.length + 1);
  }
  return applied(readFilters(all, choices, defaults));
}

export interface CardSearch {
  values: FilterValues;
  /** The page of results, starting at 1. */
  page: number;
}

/** A query such as "iam:bo;iw:af,rw;p:2" holds the complete search. Without a query, the words of the path count. */
export function readSearch(path: string, q = ''): CardSearch | null {
  const entries: Record<string, string | undefined> = Object.fromEntries(q.split(';').map((entry) => entry.split(':')));
  if (!Object.values(entries).some(Boolean)) {
    const values = fromWords(path);
    return values && { values, page: 1 };
  }
  const only = flags.filter(({ value }) => entries[value] === 'y').map(({ value }) => value);
  const query = { ...entries, mc: entries['mc'] ?? entries['ao'], only: only.join(',') };
  return {
    values: applied(readFilters(all, query, defaults)),
    page: Math.max(1, parseInt(entries['p'] ?? '', 10) || 1),
  };
}

/** The credit level is the first word: "bad-credit-unsecured". */
const inOrder = [...cardFilters].sort((a, b) => Number(b.id === 'mc') - Number(a.id === 'mc'));

function wordsOf(values: FilterValues): string {
  const changed = changedFrom(defaults, values);
  return inOrder
    .flatMap((filter): CardChoice[] => {
      const parts = partsOf(changed[filter.id] ?? '');
      if (alone.includes(filter.id) && parts.length > 1) return [];
      return choicesOf(filter).filter(({ value }) => parts.includes(value));
    })
    .flatMap(({ uri }) => uri ?? [])
    .join('-');
}

/** The address of a search. It has a query only if words can't express everything. */
export function addressOf({ values, page }: CardSearch): { uri: string; q: string | null } {
  const settings = applied(values);
  const uri = wordsOf(settings);
  const from_words = fromWords(uri);
  if (page === 1 && from_words && !Object.keys(changedFrom(from_words, settings)).length) return { uri, q: null };
  const { only = '', ...changed } = changedFrom(defaults, settings);
  const entries = [
    ...Object.entries(changed).map(([id, value]) => `${id}:${value}`),
    ...partsOf(only).map((flag) => `${flag}:y`),
    ...(page > 1 ? [`p:${page}`] : []),
  ];
  return { uri, q: entries.join(';') };
}

/** Adjusts other filters to the one that was just changed. */
export function changeFilter(before: FilterValues, after: FilterValues): FilterValues {
  const is_student = after['iam'] === 'cs';
  // There are no charge cards for students, so the latest of the two choices wins.
  if (is_student && isCharge(after)) {
    if (!isCharge(before)) return { ...after, iam: 'gc' };
    const others = partsOf(after['only'] ?? '').filter((flag) => flag !== 'chcrd');
    return { ...after, only: others.join(',') };
  }
  // Most students have no credit history yet, so that becomes their credit level. If other filters are set too, the
  // level stays.
  const is_only_student = Object.keys(changedFrom(defaults, applied(after))).join() === 'iam';
  return is_student && before['iam'] !== 'cs' && is_only_student ? { ...after, mc: 'nc' } : after;
}
