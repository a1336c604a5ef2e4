/**
 * Members who pay all their bills never read that one is overdue, or due on another day.
 *
 * The banks of the sample member pay every bill on its day. A walk makes random changes that don't alter this: extra
 * payments, other categories, accounts without news. What is due is compared with the same day of a member who changes
 * nothing. If a bill is overdue or has another date, the shortest way there is printed.
 *
 *     node service/bills.test.ts           the usual walks
 *     node service/bills.test.ts 500       others: each number from there on is a walk of its own
 */
import { shiftDays } from '../contract/days.ts';
import { unsync } from './accounts/linking.ts';
import { upToDate } from './calls/up-to-date.ts';
import { dayFromNow, setClock } from './core/clock.ts';
import { beginLink, endLink } from './days/bank.ts';
import { accountId, accountsOf, isDebt, nameOf } from './figures/account.ts';
import { billOf } from './money/bills.ts';
import { add } from './money/intake.ts';
import { recordOf } from './money/recurring.ts';
import { split } from './money/transaction-groups.ts';
import { change } from './money/transactions.ts';
import { roles } from './records/money-categories.ts';
import { reset } from './sample/reset.ts';
import { seedBilling } from './seed/billing.ts';
import { cashId } from './seed/money.ts';
import { type Member, state, stateOfText, textOfState } from './state.ts';
import { type Pick, picker } from './walks.ts';

const linked = ['checking', '1', '2', '4', '5', '6'].map((name) => `b10427-${name}`);
const billed = (member: Member) =>
  member.money.transactions.filter(({ subscription, isSplit, parentId }) => subscription && !isSplit && !parentId);

/** What can happen. Each change says what it was about. */
const changes: Record<string, (member: Member, pick: Pick) => string> = {
  'pay extra': (member, pick) => {
    const lender = pick(accountsOf(member).filter((account) => billOf(member, accountId(account))));
    const amount = Math.round((billOf(member, accountId(lender))?.subscriptionAmount ?? 0) * pick([0.1, 0.4]));
    add(member, {
      requestId: '',
      transactionDatetime: `${dayFromNow(-pick([0, 2, 9]))}T12:00:00`,
      amount,
      income: false,
      userDisplayMerchantName: nameOf(lender),
      userSubcategoryId: roles.debt,
      accountId: cashId(member.privateId),
      accountIdTo: accountId(lender),
      labels: [],
      note: '',
    });
    return `$${amount} to ${nameOf(lender)}`;
  },
  'move to another category': (member, pick) => {
    const { id, merchantName } = pick(billed(member).slice(0, 20));
    const { userCategoryId } = pick(
      member.money.categories.flatMap(({ group }) => group).filter(({ isDeleted }) => !isDeleted),
    );
    change(member, id, { userSubcategoryId: userCategoryId });
    return `${merchantName}, ${userCategoryId}`;
  },
  'split a payment': (member, pick) => {
    const { id, merchantName, amount, ...payment } = pick(billed(member).slice(0, 20));
    const { userDisplayMerchantName, userSubcategoryId, accountIdTo } = payment;
    const part = { userDisplayMerchantName, userSubcategoryId, accountIdTo };
    split(member, id, [
      { ...part, amount: 5 },
      { ...part, amount: amount - 5 },
    ]);
    return merchantName;
  },
  'stop syncing': (member, pick) => {
    const id = pick(linked);
    unsync(member, id);
    return id;
  },
  'sync again': (member, pick) => {
    const institutionId = pick(linked);
    beginLink(member, { institutionId });
    endLink(member, 'linked');
    return institutionId;
  },
  'change the plan': (member, pick) => {
    const plan = pick(['QUILLFIN_BASIC', 'QUILLFIN_PREMIUM'] as const);
    member.billing = seedBilling(member, plan);
    return plan;
  },
};

interface Step {
  day: string;
  title: string;
  number: number;
}

const [begin, end] = ['2026-12-24', '2027-04-12'];
setClock(`${begin}T12:00:00`);
reset();
state.members.splice(1);
const seeded = textOfState({ ...state, visits: new Map() });

const dueDates = (member: Member): Map<string, string | null | undefined> =>
  new Map([
    ...member.money.rules
      .filter(({ subscription }) => subscription)
      .map((rule) => [rule.qfDisplayMerchantName, recordOf(member, rule).subscriptionNextPaymentDate] as const),
    ...accountsOf(member)
      .filter(isDebt)
      .map(
        (debt) => [`${nameOf(debt)}, account`, billOf(member, accountId(debt))?.subscriptionNextPaymentDate] as const,
      ),
  ]);

/** Lives through the days with these changes. `look` is called every few days, and after each change. */
function live(steps: Step[], look: (member: Member, today: string) => void): string[] {
  Object.assign(state, stateOfText(seeded));
  const [member] = state.members as [Member];
  const done: string[] = [];
  for (let day = begin; day <= end; day = shiftDays(day, 1)) {
    const due = steps.filter((step) => step.day === day);
    if (!due.length && Number(day.slice(8)) % 4) continue;
    setClock(`${day}T12:00:00`);
    upToDate(member);
    for (const { title, number } of due) done.push(`${day}: ${title} (${changes[title]?.(member, picker(number))})`);
    upToDate(member);
    look(member, day);
  }
  return done;
}

/** The due dates of each bill if nothing is changed. */
const right = new Map<string, Set<string | null | undefined>>();
live([], (member) => {
  for (const [bill, due] of dueDates(member)) right.set(bill, (right.get(bill) ?? new Set()).add(due));
});

function faults(steps: Step[]): Map<string, string> {
  const found = new Map<string, string>();
  live(steps, (member, today) => {
    for (const [bill, due] of dueDates(member))
      if (!found.has(bill) && right.has(bill) && ((due && due < today) || !right.get(bill)?.has(due)))
        found.set(bill, `On ${today}, ${bill} is due on ${due}.`);
  });
  return found;
}

const problems = new Map<string, string>();
const first = Number(process.argv[2] ?? 1);
for (let walk = first; walk < first + 20; walk++) {
  const pick = picker(walk * 7_919);
  const days = Array.from({ length: 80 }, (_, place) => shiftDays(begin, place));
  let steps = Array.from({ length: 5 }, (_, place) => ({
    day: pick(days),
    title: pick(Object.keys(changes)),
    number: walk * 100 + place,
  }));
  const [bill] = [...faults(steps).keys()].filter((key) => !problems.has(key));
  if (!bill) continue;
  for (const step of steps) {
    const fewer = steps.filter((other) => other !== step);
    if (faults(fewer).has(bill)) steps = fewer;
  }
  problems.set(bill, [`Walk ${walk}`, ...live(steps, () => undefined), faults(steps).get(bill)].join('\n  '));
}
console.log([...problems.values()].join('\n\n') || 'No paid bill is overdue.');
process.exitCode = problems.size ? 1 : 0;
