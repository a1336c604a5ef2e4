import { type CategoryRecord, specialNames } from '../../contract/categories.ts';
import { setAmount } from '../money/budget-amounts.ts';
import { addBucket, assign, categoriesIn } from '../money/budget-buckets.ts';
import { refuse } from '../core/errors.ts';
import { on } from '../core/registry.ts';
import { roles } from '../seed/money-categories.ts';

const editor = { by: 'editor', plan: 'basic' } as const;

const longest = 50;

const names = (categories: CategoryRecord[]): string[] =>
  categories.filter(({ isDeleted }) => !isDeleted).map(({ userCategoryName }) => userCategoryName);

/** As it is kept; refused where another one has it. */
function checked(text: string, others: string[], kind = 'category'): string {
  const name = text.trim().replace(/\s+/g, ' ');
  if (!name) refuse('Enter a name.');
  if (name.length > longest) refuse(`Enter a name of at most ${longest} characters.`);
  if (kind === 'category' && Object.values(specialNames).flat().includes(name.toLowerCase()))
    refuse(`"${name}" has a meaning of its own here. Choose another name.`);
  if (others.some((one) => one.toLowerCase() === name.toLowerCase())) refuse(`You have a ${kind} "${name}" already.`);
  return name;
}

on(
  'POST budget/set-name',
  ({ member, data: { userCategoryId: id, userSubcategoryId: part, name: text } }) => {
    const { categories, transactions, rules, plan } = member.money;
    const bucket = plan.buckets.find((one) => one.id === id && part === undefined);
    if (bucket) {
      bucket.name = checked(
        text,
        plan.buckets.filter((one) => one !== bucket).map((one) => one.name),
        'bucket',
      );
      return {};
    }
    const main = categories.find(({ userCategoryId }) => userCategoryId === id);
    const known = part === undefined ? main : main?.group.find(({ userCategoryId }) => userCategoryId === part);
    if (
      !main ||
      !known ||
      [roles.income, roles.debt, roles.transfer, roles.uncategorized].includes(main.userCategoryId)
    )
      refuse("This name can't be changed.");
    const name = checked(text, names((known === main ? categories : main.group).filter((one) => one !== known)));
    known.userCategoryName = name;
    // What fits none of the subcategories bears the name of the whole.
    const own = main.group.find(({ userCategoryId }) => userCategoryId === main.userCategoryId);
    if (known === main && own) own.userCategoryName = name;
    for (const one of transactions) {
      if (known === main && one.userCategoryId === id) one.userCategoryName = name;
      if (one.userSubcategoryId === known.userCategoryId) one.userSubcategoryName = name;
    }
    for (const one of rules) if (one.userSubcategoryId === known.userCategoryId) one.userSubcategoryName = name;
    return {};
  },
  editor,
);

on(
  'POST budget/add-category',
  ({ member, data }) => {
    const { userCategoryName: text, userCategoryId: id, yearMonth, amount } = data;
    const { categories, plan } = member.money;
    const bucket = plan.buckets.find((one) => one.id === id);
    const parent = categories.find(({ userCategoryId }) => userCategoryId === id);
    if (id !== undefined && !parent && !bucket) refuse('This category no longer exists.');
    const name = checked(text, names(parent?.group ?? categories));
    const siblings = parent?.group ?? categories;
    const made: CategoryRecord = {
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
    siblings.push(parent ? made : { ...made, group: [{ ...made, isSubcategory: true }] });
    const place = parent
      ? { userCategoryId: parent.userCategoryId, userSubcategoryId: made.userCategoryId }
      : { userCategoryId: made.userCategoryId };
    try {
      if (amount) setAmount(member, yearMonth, place, amount);
    } catch (refusal) {
      siblings.pop();
      throw refusal;
    }
    if (bucket) assign(member, made.userCategoryId, bucket.id);
    return {};
  },
  editor,
);

on(
  'POST budgeting/categories/settings/update',
  ({ member, data: { hiddenCategoriesIds: hidden } }) => {
    for (const main of member.money.categories)
      for (const one of [main, ...main.group]) one.isHidden = hidden.includes(one.userCategoryId);
    return {};
  },
  editor,
);

on(
  'POST budget/add-bucket',
  ({ member, data: { name, yearMonth, amount } }) => {
    const { plan } = member.money;
    const before = plan.buckets;
    const { id } = addBucket(
      member,
      checked(
        name,
        before.map((one) => one.name),
        'bucket',
      ),
    );
    try {
      setAmount(member, yearMonth, { userCategoryId: id }, amount);
    } catch (refusal) {
      plan.buckets = before;
      throw refusal;
    }
    return {};
  },
  editor,
);

on(
  'POST budget/delete-bucket',
  ({ member, data: { bucketId } }) => {
    const { money } = member;
    const { plan } = money;
    const bucket = plan.buckets.find(({ id }) => id === bucketId);
    if (bucket && categoriesIn(member, bucket).length) refuse('Move its categories to other buckets first.');
    plan.buckets = plan.buckets.filter((one) => one !== bucket);
    // Its id can be given again.
    money.budget = money.budget.filter(({ category }) => category !== bucketId);
    plan.moves = plan.moves?.filter(({ from, to }) => from !== bucketId && to !== bucketId);
    return {};
  },
  editor,
);
