/*
 * Lets a member name, add and hide budget categories and add or delete the buckets that group
 * them. Names go through one check before they are stored. Since transactions and rules carry
 * copies of category names, a rename has to reach those as well. Handlers that add something with
 * an amount add it first and take it back if the amount is refused, and keepBuckets runs before
 * the set of buckets changes.
 */
import { type CategoryRecord, specialNames } from '../../contract/categories.ts';
import { setAmount } from '../money/budget-amounts.ts';
import { addBucket, assign, bucketsIn, categoriesIn, everyBucket } from '../money/budget-buckets.ts';
import { keepBuckets, thisMonth } from '../money/budget-month.ts';
import { refuse } from '../core/errors.ts';
import { on } from '../calls/registry.ts';
import { isFixed } from '../records/money-categories.ts';
import { everyRecord } from '../records/money-transaction.ts';

const longest = 50;

/**
 * Deleted categories are left out, so their names can be used again.
 */
const names = (categories: CategoryRecord[]): string[] =>
  categories.filter(({ isDeleted }) => !isDeleted).map(({ userCategoryName }) => userCategoryName);

/** Returns a name as it is stored. Refuses it if it is empty, too long, reserved or already taken. */
function checked(text: string, others: string[], kind = 'category'): string {
  // "  Eating   out " becomes "Eating out", so names that differ only in spacing count as the
  // same.
  const name = text.trim().replace(/\s+/g, ' ');
  if (!name) refuse('Enter a name.');
  if (name.length > longest) refuse(`Enter a name of at most ${longest} characters.`);
  // Reserved names are only kept from categories; a bucket may have one.
  if (kind === 'category' && Object.values(specialNames).flat().includes(name.toLowerCase()))
    refuse(`"${name}" is reserved. Choose another name.`);
  if (others.some((other) => other.toLowerCase() === name.toLowerCase()))
    refuse(`You already have a ${kind} called "${name}".`);
  return name;
}

on(
  'POST budget/set-name',
  'editor',
  ({ member, data: { userCategoryId: id, userSubcategoryId: part, name: text } }) => {
    const { categories, rules, plan } = member.money;
    // The id may belong to a bucket or a main category. Buckets are tried first, and only if no
    // subcategory is given.
    const bucket = plan.buckets.find((bucket) => bucket.id === id && part === undefined);
    if (bucket) {
      const name = checked(
        text,
        plan.buckets.filter((other) => other !== bucket).map((bucket) => bucket.name),
        'bucket',
      );
      // The name is written to each bucket with this id that everyBucket returns, not just to the
      // one found in the plan.
      for (const known of everyBucket(member)) if (known.id === id) known.name = name;
      return;
    }
    const main = categories.find(({ userCategoryId }) => userCategoryId === id);
    const known = part === undefined ? main : main?.group.find(({ userCategoryId }) => userCategoryId === part);
    if (!main || !known || isFixed(main, known)) refuse("This name can't be changed.");
    if (known.isDeleted) refuse('This category no longer exists.');
    // Only names on the same level are compared, so two main categories may each have a
    // subcategory of one name. Leaving out the category itself allows a change from "food" to
    // "Food".
    const name = checked(
      text,
      names((known === main ? categories : main.group).filter((category) => category !== known)),
    );
    known.userCategoryName = name;
    // The subcategory for everything that fits no other one has the same name as the main category.
    const own = main.group.find(({ userCategoryId }) => userCategoryId === main.userCategoryId);
    if (known === main && own) own.userCategoryName = name;
    // Renaming a main category changes both names on transactions in its catch-all subcategory, as
    // that one has the same id. On its other transactions only the main name changes.
    for (const transaction of everyRecord(member.money)) {
      if (known === main && transaction.userCategoryId === id) transaction.userCategoryName = name;
      if (transaction.userSubcategoryId === known.userCategoryId) transaction.userSubcategoryName = name;
    }
    for (const rule of rules) if (rule.userSubcategoryId === known.userCategoryId) rule.userSubcategoryName = name;
  },
);

on('POST budget/add-category', 'editor', ({ member, data }) => {
  const { userCategoryName: text, userCategoryId: id, yearMonth, amount } = data;
  const { categories, plan } = member.money;
  const bucket = plan.buckets.find((bucket) => bucket.id === id);
  const parent = categories.find(({ userCategoryId, isDeleted }) => userCategoryId === id && !isDeleted);
  if (id !== undefined && !parent && !bucket) refuse('This category no longer exists.');
  const name = checked(text, names(parent?.group ?? categories));
  const siblings = parent?.group ?? categories;
  const category: CategoryRecord = {
    userCategoryId: Math.max(...siblings.map(({ userCategoryId }) => userCategoryId)) + (parent ? 1 : 1_000),
    userCategoryName: name,
    group: [],
    isSubcategory: Boolean(parent),
    isHidden: false,
    isDeleted: false,
    income: (parent ?? data).income ?? false,
    mixed: (parent ?? data).mixed ?? false,
    icon: parent?.icon ?? data.icon ?? 'tag',
    iconColor: parent?.iconColor ?? data.iconColor ?? 'neutral',
    userMade: true,
  };
  // A new main category begins with one subcategory that has its own id and name.
  siblings.push(parent ? category : { ...category, group: [{ ...category, isSubcategory: true }] });
  const place = parent
    ? { userCategoryId: parent.userCategoryId, userSubcategoryId: category.userCategoryId }
    : { userCategoryId: category.userCategoryId };
  // The category is already in the list when its amount is set. If that is refused, it is still
  // the last entry, so pop removes exactly this one.
  try {
    if (amount) setAmount(member, yearMonth, place, amount);
  } catch (refusal) {
    siblings.pop();
    throw refusal;
  }
  if (bucket) {
    keepBuckets(member);
    assign(member, category.userCategoryId, bucket.id);
  }
});

on('POST budgeting/categories/settings/update', 'editor', ({ member, data: { hiddenCategoriesIds: hidden } }) => {
  // The call sends the complete list: whatever is not in it becomes visible again.
  for (const main of member.money.categories)
    for (const category of [main, ...main.group]) category.isHidden = hidden.includes(category.userCategoryId);
});

on('POST budget/add-bucket', 'editor', ({ member, data: { name, yearMonth, amount } }) => {
  const { plan } = member.money;
  keepBuckets(member);
  const before = plan.buckets;
  const { id } = addBucket(
    member,
    checked(
      name,
      before.map((bucket) => bucket.name),
      'bucket',
    ),
  );
  try {
    // Without an amount of its own, the bucket has the sum of its categories.
    if (amount) setAmount(member, yearMonth, { userCategoryId: id }, amount);
  } catch (refusal) {
    // Putting the earlier array back only undoes the addition as long as addBucket assigns a new
    // array and doesn't push into this one.
    plan.buckets = before;
    throw refusal;
  }
});

on('POST budget/delete-bucket', 'editor', ({ member, data: { bucketId } }) => {
  const { money } = member;
  const { plan } = money;
  const bucket = plan.buckets.find(({ id }) => id === bucketId);
  // Deleted and hidden categories don't count, since the member couldn't move them and the bucket
  // could never be deleted.
  const isListed = (id: number): boolean =>
    money.categories.some(
      ({ userCategoryId, isDeleted, isHidden }) => userCategoryId === id && !isDeleted && !isHidden,
    );
  if (bucket && categoriesIn(member, bucket, thisMonth()).some(isListed))
    refuse('Move its categories to other buckets first.');
  keepBuckets(member);
  plan.buckets = plan.buckets.filter((other) => other !== bucket);
  // In the months that are over, it is still there. Otherwise, a new bucket can get the same id.
  const isOver = (month: string): boolean => bucketsIn(member, month).some(({ id }) => id === bucketId);
  money.budget = money.budget.filter(({ category, month }) => category !== bucketId || isOver(month));
  // A move goes if the bucket is on either side of it, unless its month is over and still has the
  // bucket.
  plan.moves = plan.moves?.filter(({ from, to, month }) => ![from, to].includes(bucketId) || isOver(month));
});
