import type { RuleChange, RuleRecord } from '../../contract/rules.ts';
import type { TransactionRecord } from '../../contract/transactions.ts';
import { refuse } from '../errors.ts';
import { on } from '../registry.ts';
import type { Member } from '../state.ts';
import { categoryFields, change, keepLabels } from '../transactions.ts';

const same = (a: unknown, b: unknown): boolean => JSON.stringify(a) === JSON.stringify(b);
const lower = (text: string): string => text.trim().toLowerCase();

/** Also to the transactions that are there. What it changes is kept, so that it can be taken back. */
function apply(member: Member, rule: RuleRecord): void {
  const { money } = member;
  const ruled: NonNullable<typeof money.ruled>[string] = {};
  const wanted = money.transactions.filter(
    (one) => lower(one.qfDisplayMerchantName) === lower(rule.qfDisplayMerchantName),
  );
  for (const one of wanted) {
    const old = structuredClone(one);
    change(member, one.id, {
      // Without a new name, those that the member gave stay.
      ...(rule.userDisplayMerchantName !== rule.qfDisplayMerchantName && {
        userDisplayMerchantName: rule.userDisplayMerchantName,
      }),
      ...(rule.userSubcategoryId > -1 &&
        rule.userSubcategoryId !== one.userSubcategoryId && { userSubcategoryId: rule.userSubcategoryId }),
      ...(rule.labels.length && { labels: [...new Set([...one.labels, ...rule.labels])] }),
      ...(rule.ignored && { ignored: true }),
    });
    const keys = [...new Set([...Object.keys(old), ...Object.keys(one)])] as (keyof TransactionRecord)[];
    const changed = keys.filter((key) => !same(old[key], one[key]));
    const pick = (from: TransactionRecord) => Object.fromEntries(changed.map((key) => [key, from[key]]));
    if (changed.length) ruled[one.id] = { before: pick(old), after: structuredClone(pick(one)) };
  }
  money.ruled = { ...money.ruled, [rule.id]: ruled };
}

/** Whatever the member has changed since is theirs. */
function revert({ money }: Member, id: number): void {
  for (const [transaction, { before, after }] of Object.entries(money.ruled?.[id] ?? {})) {
    const one = money.transactions.find((other) => other.id === transaction);
    const untouched = one && Object.entries(after).every(([key, value]) => same(one[key as keyof typeof one], value));
    if (untouched) Object.assign(one, before);
  }
  delete money.ruled?.[id];
}

/** As the transactions spell it. The member may know it by another name. */
const merchantOf = ({ transactions }: Member['money'], typed: string): string =>
  (
    transactions.find((one) => lower(one.qfDisplayMerchantName) === lower(typed)) ??
    transactions.find((one) => lower(one.userDisplayMerchantName) === lower(typed))
  )?.qfDisplayMerchantName ?? typed;

function checked({ money }: Member, data: RuleChange, own?: RuleRecord): RuleChange & { userSubcategoryName?: string } {
  const merchant = own?.qfDisplayMerchantName ?? merchantOf(money, data.qfDisplayMerchantName.trim());
  if (!merchant) refuse('Enter a merchant.');
  if (Math.max(merchant.length, data.userDisplayMerchantName.trim().length) > 100)
    refuse('Enter a name of at most 100 characters.');
  if (money.rules.some((one) => one !== own && lower(one.qfDisplayMerchantName) === lower(merchant)))
    refuse('You already have a rule for this merchant.');
  const { userSubcategoryId: category, labels, ignored } = data;
  const names = category > -1 && category !== own?.userSubcategoryId ? categoryFields(money, category) : null;
  keepLabels(money, labels);
  return {
    qfDisplayMerchantName: merchant,
    userDisplayMerchantName: data.userDisplayMerchantName.trim() || merchant,
    userSubcategoryId: category,
    userSubcategoryName: category > -1 ? (names?.userSubcategoryName ?? own?.userSubcategoryName) : undefined,
    labels,
    ignored,
  };
}

const ruleOf = ({ money }: Member, id: string): RuleRecord =>
  money.rules.find((one) => String(one.id) === id) ?? refuse('This rule no longer exists.');

on('GET budgeting/rules', ({ member }) => member.money.rules);

on(
  'POST budgeting/rules',
  ({ member, data }) => {
    const { rules } = member.money;
    const id = Math.max(0, ...rules.map((one) => one.id)) + 1;
    const rule: RuleRecord = { id, subscription: false, ...checked(member, data) };
    rules.push(rule);
    apply(member, rule);
    return rule;
  },
  { edits: true },
);

on(
  'POST budgeting/rules/:id',
  ({ member, params, data }) => {
    const rule = ruleOf(member, params.id);
    const changes = checked(member, data, rule);
    revert(member, rule.id);
    Object.assign(rule, changes);
    apply(member, rule);
    return rule;
  },
  { edits: true },
);

on(
  'DELETE budgeting/rules/:id',
  ({ member, params }) => {
    const rule = ruleOf(member, params.id);
    revert(member, rule.id);
    member.money.rules = member.money.rules.filter((one) => one !== rule);
    return {};
  },
  { edits: true },
);
