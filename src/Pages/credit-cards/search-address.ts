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

/** Of these one word says it all, or none does. */
const alone = ['bt', 'inst'];
const flags = cardFilters.flatMap((filter) => (filter.id === 'only' ? choicesOf(filter) : []));

/** A filter that doesn't apply holds nothing back, whatever was chosen in it before. */
export const applied = (values: FilterValues): FilterValues =>
  Object.fromEntries(all.map(({ id, value, when }) => [id, when?.(values) === false ? value : (values[id] ?? value)]));

type Setting = readonly [filter: string, choice: string];

/** What a word of the address sets. */
const words: [word: string, settings: Setting[]][] = [
  // The name of the list in older links.
  ['compare', []],
  ...cardFilters.flatMap((filter) =>
    choicesOf(filter).flatMap(({ uri, value }): [string, Setting[]][] => {
      const more: Setting[] = filter.id === 'rw' ? [['iw', 'rw']] : uri === 'student' ? [['mc', 'nc']] : [];
      return uri ? [[uri, [[filter.id, value], ...more]]] : [];
    }),
  ),
];

/** null: it has words that nobody knows. */
function fromWords(path: string): FilterValues | null {
  const found: Record<string, string> = {};
  for (let rest = path; rest;) {
    const known = words.find(([word]) => rest === word || rest.startsWith(`${word}-`));
    if (!known) return null;
    const [word, settings] = known;
    for (const [id, choice] of settings) {
      const is_one = cardFilters.some((filter) => filter.id === id && filter.kind === 'one');
      // The first word holds: "good-credit-student" isn't for who has none.
      found[id] = is_one ? (found[id] ?? choice) : [found[id], choice].filter(Boolean).join(',');
    }
    rest = rest.slice(word.length + 1);
  }
  return applied(readFilters(all, found, defaults));
}

export interface CardSearch {
  values: FilterValues;
  /** Of the results, from 1. */
  page: number;
}

/** "iam:bo;iw:af,rw;p:2" holds all that is chosen. Without it the words of the path do. */
export function readSearch(path: string, q = ''): CardSearch | null {
  const said: Record<string, string | undefined> = Object.fromEntries(q.split(';').map((entry) => entry.split(':')));
  if (!Object.values(said).some(Boolean)) {
    const values = fromWords(path);
    return values && { values, page: 1 };
  }
  const only = flags.filter(({ value }) => said[value] === 'y').map(({ value }) => value);
  const query = { ...said, mc: said['mc'] ?? said['ao'], only: only.join(',') };
  return {
    values: applied(readFilters(all, query, defaults)),
    page: Math.max(1, parseInt(said['p'] ?? '', 10) || 1),
  };
}

/** The credit comes first: "bad-credit-unsecured". */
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

/** The address of a search. Its query is only there when the words don't say everything. */
export function addressOf({ values, page }: CardSearch): { uri: string; q: string | null } {
  const held = applied(values);
  const uri = wordsOf(held);
  const said = fromWords(uri);
  if (page === 1 && said && !Object.keys(changedFrom(said, held)).length) return { uri, q: null };
  const { only = '', ...changed } = changedFrom(defaults, held);
  const entries = [
    ...Object.entries(changed).map(([id, value]) => `${id}:${value}`),
    ...partsOf(only).map((flag) => `${flag}:y`),
    ...(page > 1 ? [`p:${page}`] : []),
  ];
  return { uri, q: entries.join(';') };
}

/** What a choice brings with it. */
export function changeFilter(before: FilterValues, after: FilterValues): FilterValues {
  const is_student = after['iam'] === 'cs';
  // There are no charge cards for students: what was chosen last holds.
  if (is_student && isCharge(after))
    return isCharge(before)
      ? {
          ...after,
          only: partsOf(after['only'] ?? '')
            .filter((flag) => flag !== 'chcrd')
            .join(','),
        }
      : { ...after, iam: 'gc' };
  // Most students have no credit yet. Who looks for something special knows better.
  const is_only_student = Object.keys(changedFrom(defaults, applied(after))).join() === 'iam';
  return is_student && before['iam'] !== 'cs' && is_only_student ? { ...after, mc: 'nc' } : after;
}
