/*
 * Keeps a member's labels and categories, and carries changes through to whatever refers to them.
 * Labels are referred to by name, so renaming or deleting one also replaces the name elsewhere. A
 * deleted category stays in the list, marked as deleted and with an optional target, so that it
 * can be restored; meanwhile its transactions, rules, cards and budget amounts are moved on.
 * Handlers look up the record first and refuse if it is missing, and the category handlers check
 * their conditions before they change anything.
 */
import type { CategoryRecord } from '../../contract/categories.ts';
import type { LabelRecord } from '../../contract/rules.ts';
import type { TransactionRecord } from '../../contract/transactions.ts';
import { dropAmounts, moveAmounts } from '../money/budget-amounts.ts';
import { refuse } from '../core/errors.ts';
import { on } from '../calls/registry.ts';
import { isFixed, roles } from '../records/money-categories.ts';
import { everyRecord } from '../records/money-transaction.ts';
import type { Member } from '../state.ts';
import { addLabel, freeName, replaceLabel } from '../money/labels.ts';
import { showAll } from '../people/dashboards.ts';
import { categoryFields, priorityIn } from '../money/transactions.ts';

const labelOf = ({ money }: Member, id: string): LabelRecord =>
  money.labels.find((label) => String(label.id) === id) ?? refuse('This label no longer exists.');

on('GET budgeting/labels', 'viewer', ({ member }) => member.money.labels);

on('POST budgeting/labels', 'editor', ({ member: { money }, data }) =>
  addLabel(money, freeName(money, data.labelText)),
);

on('POST budgeting/labels/:id', 'editor', ({ member, params, data }) => {
  const label = labelOf(member, params.id);
  const name = freeName(member.money, data.labelText, label);
  // Needs the old name, so it runs before the label gets the new one.
  replaceLabel(member, label.labelText, name);
  label.labelText = name;
  return label;
});

on('DELETE budgeting/labels/:id', 'editor', ({ member, params }) => {
  const label = labelOf(member, params.id);
  replaceLabel(member, label.labelText, null);
  member.money.labels = member.money.labels.filter((other) => other !== label);
});

interface Place {
  main: CategoryRecord;
  category: CategoryRecord;
  /** The category, and the subcategories that are deleted and restored together with it. */
  all: CategoryRecord[];
}

/**
 * Finds a category. A main category contains a subcategory with the same id; the id then stands for the main category.
 */
function placeOf({ money }: Member, id: number): Place {
  // The main category's own id is compared before its group, so a shared id gives the main
  // category with its whole group. Any other subcategory comes back alone.
  for (const main of money.categories) {
    if (main.userCategoryId === id) return { main, category: main, all: [main, ...main.group] };
    const category = main.group.find(({ userCategoryId }) => userCategoryId === id);
    if (category) return { main, category, all: [category] };
  }
  return refuse('This category no longer exists.');
}

/**
 * The count is stored rather than derived on reading, so call this after any change to isDeleted
 * in the group.
 */
const countDeleted = (main: CategoryRecord): void =>
  void (main.deletedSubcategoriesCount = main.group.filter(({ isDeleted }) => isDeleted).length);

/** Cards that are limited to a deleted category show its target instead. */
function replaceOnCards({ dashboards }: Member, gone: number, target?: number): void {
  for (const card of dashboards.flatMap(({ widgets }) => widgets)) {
    const { parentCategoryIds: chosen } = card.sett;
    if (!chosen?.includes(gone)) continue;
    // Without a target the id just disappears. The set removes a repeated target: [1, 2] with 2
    // replaced by 1 gives [1].
    const next = [...new Set(chosen.flatMap((id) => (id === gone ? (target ?? []) : id)))];
    card.sett.parentCategoryIds = next;
    // An empty list would leave the card limited to nothing in particular, so it is turned into
    // one about everything.
    if (!next.length) showAll(card);
  }
}

on('POST budgeting/categories/update/:id', 'editor', ({ member, params, data }) => {
  const { main, category, all } = placeOf(member, Number(params.id));
  // Fields missing from the request keep the values of the main category.
  const { icon, iconColor, income, mixed } = { ...main, ...data };
  if (category !== main || !main.userMade) refuse("This category can't be changed.");
  // Must be read before the loop below overwrites main.income.
  const is_turned = main.income !== income;
  for (const category of all) Object.assign(category, { icon, iconColor, income, mixed });
  // Expected income doesn't become planned spending, nor the other way round: what the category can't hold is dropped.
  for (const amount of member.money.budget)
    if (all.some(({ userCategoryId }) => userCategoryId === amount.category)) {
      // The sign turns with the type: 30000 cents become -30000. A mixed category keeps that, any
      // other drops it to 0. Subtracting from 0 avoids a negative zero for empty amounts.
      const cents = is_turned ? 0 - amount.cents : amount.cents;
      amount.cents = mixed ? cents : Math.max(0, cents);
    }
});

on('POST budgeting/categories/delete/:id', 'editor', ({ member, params, data: { mappedCategoryId: target } }) => {
  const { money } = member;
  const { main, category, all } = placeOf(member, Number(params.id));
  if (category.isDeleted) refuse('This category no longer exists.');
  if (isFixed(main, category)) refuse("This category can't be deleted.");

  // A main category and a subcategory can share an id, which would otherwise be in the list twice.
  const ids = [...new Set(all.map(({ userCategoryId }) => userCategoryId))];
  // The whole of a split purchase doesn't count, since its parts carry the categories that matter.
  const used = money.transactions.some(({ userSubcategoryId, isSplit }) => ids.includes(userSubcategoryId) && !isSplit);
  // A target is optional if nothing is left to move, but it can never be among the categories
  // being deleted.
  if ((used && target === undefined) || (target !== undefined && ids.includes(target)))
    refuse('Choose another category for its transactions.');
  const fields = target === undefined ? undefined : categoryFields(money, target);

  // Split wholes may still be in the category when there is no target; they become uncategorized.
  const next = fields ?? categoryFields(money, roles.uncategorized);
  for (const record of everyRecord(money)) {
    // NaN matches no id, so records without a category are passed over. The priority is worked out
    // before the record gets its new fields, and a record without a priority gets none.
    if (ids.includes(record.userSubcategoryId ?? NaN))
      Object.assign(record, next, record.priority && priorityIn(record as TransactionRecord, next));
    // Otherwise, it would seem that the member has sorted them one by one.
    if (ids.includes(record.qfDisplaySubcategoryId ?? NaN)) record.qfDisplaySubcategoryId = next.userSubcategoryId;
  }
  for (const rule of money.rules.filter(({ userSubcategoryId }) => ids.includes(userSubcategoryId))) {
    // The rule survives without a target, but then has no category name.
    rule.userSubcategoryId = fields?.userSubcategoryId ?? -1;
    rule.userSubcategoryName = fields?.userSubcategoryName;
  }
  // Categories that were merged into this one earlier now lead to its target, too.
  const earlier = money.categories
    .flatMap((category) => [category, ...category.group])
    .filter(({ mappedCategoryId: to }) => to !== undefined && ids.includes(to));
  // If A was merged into B and B now goes to C, A leads to C as well. Subcategories deleted
  // earlier keep their own target unless it is being deleted too. This has to run before the next
  // line, which marks everything as deleted.
  for (const category of [...earlier, ...all.filter(({ isDeleted }) => !isDeleted)]) category.mappedCategoryId = target;
  for (const category of all) category.isDeleted = true;
  // Cards are limited by main categories, so deleting a subcategory doesn't concern them.
  if (category === main) replaceOnCards(member, main.userCategoryId, fields?.userCategoryId);
  // Amounts move before the rest is dropped; the other way round, there would be nothing left to
  // move.
  if (target !== undefined) moveAmounts(member, ids, target);
  dropAmounts(
    member,
    ids.map((category) => ({ category })),
  );
  countDeleted(main);
});

on('POST budgeting/categories/restore/:id', 'editor', ({ member, params }) => {
  const { main, all } = placeOf(member, Number(params.id));
  const own = main.group.filter(({ userCategoryId }) => userCategoryId === main.userCategoryId);
  // A subcategory can't return into a deleted main category, so the main one comes back too, with
  // the subcategory that shares its id. Other deleted siblings stay deleted. The set removes the
  // overlap.
  const back = new Set(main.isDeleted ? [main, ...own, ...all] : all);
  // Names are compared for the whole selection before anything is restored, so a refusal leaves no
  // half-restored group. Main categories compete with main categories, subcategories only within
  // their group, regardless of case.
  for (const category of [...back].filter(({ isDeleted }) => isDeleted)) {
    const name = category.userCategoryName.toLowerCase();
    const siblings = category === main ? member.money.categories : main.group;
    if (siblings.some((other) => !other.isDeleted && other.userCategoryName.toLowerCase() === name))
      refuse(`You have another category "${category.userCategoryName}" now. Rename that one first.`);
  }
  for (const category of back) {
    category.isDeleted = false;
    // Removes only the link to the target. Transactions and amounts that were moved there aren't
    // brought back here.
    delete category.mappedCategoryId;
  }
  countDeleted(main);
});
