import { type CategoryRecord, specialNames } from '../../../contract/categories.ts';
import { comparable, normalized, searchWords } from '../../../contract/names.ts';
import type { LabelRecord, RuleRecord } from '../../../contract/rules.ts';

/** The main category comes first, followed by its subcategories. */
export type CategoryPair = [name: string, id: number];
export type CategoryItems = Record<string, CategoryPair[]>;

const tidy = (name: string | null | undefined): string => (name ?? '').trim().toLowerCase();

/** The account types that are debts. All others hold money. */
export const debtTypes = [
  'Credit Card',
  'Home Loan',
  'Student Loan',
  'Line Of Credit',
  'HELOC',
  'Car Loan',
  'Installment Loan',
] as const;
export const moneyTypes = ['Bank Account', 'Cash In Hand', 'Investments'] as const;

export const isDebtType = (type: string): boolean => debtTypes.some((debt) => tidy(debt) === tidy(type));

/** The first of these words that an account type contains decides: "home line of credit" is a line of credit. */
const icons = [
  ['credit card', 'credit-card'],
  ['line of credit', 'loc'],
  ['collections', 'collections'],
  ['home', 'home'],
  ['heloc', 'heloc'],
  ['dollar', 'dollar'],
  ['student', 'student'],
  ['install', 'install'],
  ['revolv', 'revolv'],
  ['bank', 'bank'],
  ['cash', 'cash'],
  ['invest', 'invest'],
  ['car', 'auto'],
  ['other', 'other'],
] as const;

export const iconOf = (type?: string | null): string =>
  icons.find(([part]) => tidy(type).includes(part))?.[1] ?? 'unknown';

// Categories

/** The subcategories. The list also contains an entry for the main category itself, which is left out. */
export const subcategories = (main: CategoryRecord): CategoryRecord[] =>
  main.group.filter(({ userCategoryId }) => userCategoryId !== main.userCategoryId);

const shown =
  (ignore_hidden: boolean, ignore_deleted: boolean) =>
  ({ isHidden, isDeleted }: CategoryRecord): boolean =>
    !(ignore_hidden && isHidden) && !(ignore_deleted && isDeleted);

const pair = ({ userCategoryName, userCategoryId }: CategoryRecord): CategoryPair => [userCategoryName, userCategoryId];

interface PairOptions {
  hide_single_sub?: boolean;
  skip?: readonly number[];
  ignore_hidden: boolean;
  ignore_deleted: boolean;
  only_main?: boolean;
}

/** Built again each time, so a deleted category never replaces a new one with the same name. */
export function categoryPairs(categories: readonly CategoryRecord[], options: PairOptions): CategoryItems {
  const { hide_single_sub, skip = [], only_main } = options;
  const isShown = shown(options.ignore_hidden, options.ignore_deleted);
  const kept = (category: CategoryRecord) => isShown(category) && !skip.includes(category.userCategoryId);
  const items = categories.filter(kept).map((main) => {
    const subs = subcategories(main);
    const alone = only_main || (hide_single_sub && subs.length === 1);
    return [main.userCategoryName, [main, ...(alone ? [] : subs.filter(kept))].map(pair)] as const;
  });
  return Object.fromEntries(items);
}

const isWordPart = (sign: string | undefined): boolean => sign !== undefined && /[\p{L}\p{N}]/u.test(sign);

/** Whether a word of the name begins with the query. The query isn't a pattern. */
export function beginsWord(name: string, query: string): boolean {
  const [text, part] = [name.toLowerCase(), query.toLowerCase()];
  for (let at = text.indexOf(part); at >= 0; at = text.indexOf(part, at + 1))
    if (!isWordPart(text[at - 1])) return true;
  return false;
}

/** Copies of the categories: a tree, or with a query a flat list of the matching ones. */
export function findCategories(
  categories: readonly CategoryRecord[],
  query: string | undefined,
  ignore_hidden: boolean,
  ignore_deleted: boolean,
): CategoryRecord[] {
  const isShown = shown(ignore_hidden, ignore_deleted);
  const copy = (category: CategoryRecord): CategoryRecord => ({
    ...category,
    group: category.group.filter(isShown).map(copy),
  });
  const tree = categories.filter(isShown).map(copy);
  const text = query?.trim();
  if (!text) return tree;
  return tree
    .flatMap((main) => [main, ...subcategories(main)])
    .filter(({ userCategoryName }) => beginsWord(userCategoryName, text));
}

/** All categories in a flat list, each main category before its subcategories. */
const all = (categories: readonly CategoryRecord[]): CategoryRecord[] =>
  categories.flatMap((main) => [main, ...subcategories(main)]);

export const categoryByName = (categories: readonly CategoryRecord[], name: string): CategoryRecord | null =>
  all(categories).find((category) => category.userCategoryName.toLowerCase() === name.toLowerCase()) ?? null;

export const categoryById = (categories: readonly CategoryRecord[], id: number): CategoryRecord | null =>
  all(categories).find(({ userCategoryId }) => userCategoryId === id) ?? null;

export const parentOf = (categories: readonly CategoryRecord[], id: number): number | undefined =>
  categories.find((main) => [main, ...main.group].some(({ userCategoryId }) => userCategoryId === id))?.userCategoryId;

export interface NameUse {
  used: boolean;
  type: 'not-used' | 'used' | 'hidden' | 'deleted';
}

export function nameUse(categories: readonly CategoryRecord[], name: string, id: number | null): NameUse {
  const namesake = all(categories).find(
    (category) => tidy(category.userCategoryName) === tidy(name) && category.userCategoryId !== id,
  );
  if (!namesake) return { used: false, type: 'not-used' };
  return { used: true, type: namesake.isDeleted ? 'deleted' : namesake.isHidden ? 'hidden' : 'used' };
}

export type Role = keyof typeof specialNames;

/** Compares the category's name, the name of its main category and, for card payments, the name in the record. */
export function hasRole(
  categories: readonly CategoryRecord[],
  role: Role,
  name?: string | null,
  id?: number | null,
): boolean {
  const named = (text?: string | null) => specialNames[role].includes(tidy(text));
  if (named(name)) return true;
  if (id === undefined || id === null) return false;
  if (role === 'cardPayment') return named(categoryById(categories, id)?.userCategoryName);
  return categories.some(
    (main) => named(main.userCategoryName) && [main, ...main.group].some(({ userCategoryId }) => userCategoryId === id),
  );
}

export interface SpecialCategory {
  userCategoryName: string;
  userCategoryId: number;
  userSubcategoryId: number;
  userSubcategoryName: string;
}

/** The first subcategory with this role. */
export function specialCategory(categories: readonly CategoryRecord[], role: Role): SpecialCategory | null {
  for (const main of categories) {
    const sub = main.group.find((entry) => hasRole(categories, role, entry.userCategoryName, entry.userCategoryId));
    if (sub)
      return {
        userCategoryName: main.userCategoryName,
        userCategoryId: main.userCategoryId,
        userSubcategoryId: sub.userCategoryId,
        userSubcategoryName: sub.userCategoryName,
      };
  }
  return null;
}

// Labels and rules

/** The labels that contain every word, in any order. */
export function findLabels(labels: LabelRecord[], query?: string): LabelRecord[] {
  const words = searchWords(query ?? '');
  if (!words.length) return labels;
  return labels.filter(({ labelText }) => words.every((word) => comparable(labelText ?? '').includes(word)));
}

const merchants = (rule: RuleRecord): string[] =>
  [rule.qfDisplayMerchantName, rule.userDisplayMerchantName].map((name) => normalized(name ?? ''));

export function rulesOf(rules: RuleRecord[], merchant: string, all_names: boolean): RuleRecord[] {
  const name = normalized(merchant);
  return rules.filter((rule) => (all_names ? merchants(rule) : merchants(rule).slice(0, 1)).includes(name));
}

export const rulesLike = (rules: RuleRecord[], merchant: string): RuleRecord[] =>
  rules.filter((rule) => merchants(rule).some((name) => name.includes(normalized(merchant))));
