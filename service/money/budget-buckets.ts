import type { TransactionRecord } from '../../contract/transactions.ts';
import { sum } from '../core/cents.ts';
import { dayFromNow } from '../core/clock.ts';
import { periodOf } from '../../contract/periods.ts';
import { dayOf, expenses, priorityOf, spent } from '../figures/spending.ts';
import { roles, usualPriorityIn } from '../records/money-categories.ts';
import type { Bucket } from '../records/money-records.ts';
import type { Member } from '../state.ts';

/** Buckets have much higher ids than categories, so that an amount in the budget can refer to either. */
const first_id = 4_000_000_001;

export const isBucket = (id: number): boolean => id >= first_id;

/** The buckets as they were in a month. */
export const bucketsIn = ({ money: { plan } }: Member, month: string): Bucket[] =>
  plan.earlierBuckets?.find(({ until }) => month <= until)?.buckets ?? plan.buckets;

/** The bucket of a category. New categories are in the last one. Income, debts and transfers are in none. */
export function bucketOf(member: Member, category: number, month: string): Bucket | undefined {
  const buckets = bucketsIn(member, month);
  return [roles.debt, roles.transfer].includes(category) ||
    member.money.categories.some(({ userCategoryId, income }) => userCategoryId === category && income)
    ? undefined
    : (buckets.find(({ categories }) => categories.includes(category)) ?? buckets.at(-1));
}

export const categoriesIn = (member: Member, bucket: Bucket, month: string): number[] =>
  member.money.categories
    .map(({ userCategoryId }) => userCategoryId)
    .filter((id) => bucketOf(member, id, month) === bucket);

/** The bucket to which the member has moved this merchant for the month; undefined if it stays with its category. */
export function movedTo(member: Member, transaction: TransactionRecord): number | undefined {
  const own = bucketOf(member, transaction.userCategoryId, dayOf(transaction).slice(0, 7))?.id;
  const to = (member.money.plan.moves ?? [])
    .filter(
      ({ month, merchant }) => merchant === transaction.userDisplayMerchantName && dayOf(transaction).startsWith(month),
    )
    .reduce((at, move) => (at === move.from ? move.to : at), own);
  return to === own ? undefined : to;
}

/** All lists of buckets, the present one included. */
export const everyBucket = ({ money: { plan } }: Member): Bucket[] => [
  ...(plan.earlierBuckets ?? []).flatMap(({ buckets }) => buckets),
  ...plan.buckets,
];

export function addBucket(member: Member, name: string, categories: number[] = []): Bucket {
  const { plan } = member.money;
  const id = Math.max(first_id - 1, ...everyBucket(member).map((bucket) => bucket.id)) + 1;
  const bucket = { id, name, categories };
  // The last bucket stays the last, because new categories belong to it.
  plan.buckets = [...plan.buckets.slice(0, -1), bucket, ...plan.buckets.slice(-1)];
  return bucket;
}

/**
 * Creates the first two buckets. A category is in "Must have" if most of its recent spending is marked that way or,
 * without recent spending, if new expenses would be.
 */
export function beginBuckets(member: Member): void {
  const { plan, categories } = member.money;
  if (plan.buckets.length) return;
  const known = Map.groupBy(
    expenses(member, periodOf('LAST_3_MONTHS', dayFromNow(0))),
    (transaction) => transaction.userCategoryId,
  );
  const priorityIn = priorityOf(member);
  const must = categories
    .map(({ userCategoryId }) => userCategoryId)
    .filter((id) => {
      const all = known.get(id) ?? [];
      const needed = all.filter((transaction) => priorityIn(transaction) === 'MUST_HAVE');
      return all.length ? sum(needed, spent) * 2 > sum(all, spent) : usualPriorityIn(id) === 'MUST_HAVE';
    });
  plan.buckets = [
    { id: first_id, name: 'Must have', categories: must },
    { id: first_id + 1, name: 'Nice to have', categories: [] },
  ];
}

export function assign({ money: { plan } }: Member, category: number, to: number): void {
  plan.buckets = plan.buckets.map((bucket) => {
    const others = bucket.categories.filter((id) => id !== category);
    return { ...bucket, categories: bucket.id === to ? [...others, category] : others };
  });
}
