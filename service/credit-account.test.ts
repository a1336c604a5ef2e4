/**
 * Whatever members do with their credit account, what is announced for a day is paid on that day, and nobody pays more
 * than they owe. With autopay, nothing is ever overdue.
 *
 * Each walk invents almost a year of purchases, payments and settings. If something is wrong, the walk is repeated with
 * fewer of them, and the shortest way to the fault is printed.
 *
 *     node service/credit-account.test.ts           the usual walks
 *     node service/credit-account.test.ts 500       others: each number from there on is a walk of its own
 */
import { shiftDays } from '../contract/days.ts';
import { steps } from '../contract/periods.ts';
import { noise } from './accounts/stocks.ts';
import { setClock } from './core/clock.ts';
import { overdue, owed, planAutopay, upcoming } from './figures/credit-account.ts';
import { askAs } from './handlers/ask-as.ts';
import './handlers/index.ts';
import { isBusinessDay } from './core/holidays.ts';
import type { StoredCreditAccount as Account, StoredPayment as Payment } from './records/money-records.ts';
import { reset } from './sample/reset.ts';
import { storeItems } from './seed/store.ts';
import { type Member, state, stateOfText, textOfState } from './state.ts';

const [begin, end] = ['2026-12-26', '2027-10-30'];
setClock(`${begin}T12:00:00`);
reset();
state.members.splice(1);
// Only the credit account matters here, and without transactions a day passes quickly.
Object.assign((state.members[0] as Member).money, { transactions: [], rules: [] });
const seeded = textOfState({ ...state, visits: new Map() });

type Ask = ReturnType<typeof askAs>;
type Pick = <T>(list: readonly T[]) => T;

const amountTypes = ['AMOUNT_DUE', 'STATEMENT_BALANCE', 'CURRENT_BALANCE'] as const;
const upTo = (most: number): number[] => Array.from({ length: most }, (_, place) => place + 1);

/** What members can do. Each action says what it was about. */
const actions: Record<string, (ask: Ask, account: Account, pick: Pick, day: string) => string> = {
  buys: (ask, _, pick, day) => {
    const { id, name } = pick(storeItems);
    return `${name} ${ask('POST creditaccount/BuyProduct', { productId: id, requestId: day }).message ?? ''}`;
  },
  pays: (ask, account, pick, day) => {
    // Statements close on the 26th, and the minimum payment is due 25 days later.
    const days = steps({ from: day, to: shiftDays(day, 50) });
    let payOnDate = pick([day, pick(days), ...days.filter((later) => /-(20|21|26)$/.test(later))]);
    while (!isBusinessDay(payOnDate)) payOnDate = shiftDays(payOnDate, 1);
    const amountCents = Math.round(owed(account) * pick([0.2, 0.6, 1]));
    const { message = '' } = ask('POST creditaccount/SchedulePayment', { amountCents, payOnDate, requestId: day });
    return `${amountCents} on ${payOnDate} ${message}`;
  },
  cancels: (ask, account, pick) => {
    const payment = pick(upcoming(account).filter(({ auto }) => !auto));
    if (payment) ask('POST creditaccount/CancelScheduledPayment', { schedPaymentPublicId: payment.id });
    return payment?.day ?? 'nothing';
  },
  enables: (ask, account, pick) => {
    const payment = pick(upcoming(account).filter(({ cancelled }) => cancelled));
    if (payment) ask('POST creditaccount/EnableScheduledPayment', { schedPaymentPublicId: payment.id });
    return payment?.day ?? 'nothing';
  },
  'changes autopay': (ask, _, pick) => {
    const settings = { autopayDay: pick(upTo(28)), autopayAmountType: pick(amountTypes) };
    ask('POST creditaccount/UpdateAutopaySettings', settings);
    return Object.values(settings).join(', ');
  },
};

interface Step {
  day: string;
  action: string;
  number: string;
}

const isMade = ({ cancelled }: Payment): boolean => !cancelled;
const text = (payments: Payment[]): string => payments.map(({ cents }) => cents).join();

/** Lives through the days, until something is wrong. */
function live(all: Step[]): { done: string[]; fault?: string } {
  Object.assign(state, stateOfText(seeded));
  setClock(`${begin}T12:00:00`);
  const member = state.members[0] as Member;
  const ask = askAs(member);
  const account = member.creditBuilder.account as Account;
  Object.assign(account, { openedOn: begin, purchases: [], payments: [] });
  const done: string[] = [];
  let [paid, announced] = [0, ''];
  for (const day of steps({ from: begin, to: end })) {
    setClock(`${day}T12:00:00`);
    member.playedUntil = day;
    planAutopay(account);
    const onDay = (on: string): Payment[] =>
      upcoming(account).filter((payment) => payment.day === on && isMade(payment));
    if (text(onDay(day)) !== announced)
      return { done, fault: `On ${day}, ${text(onDay(day)) || 'nothing'} is paid instead of ${announced}.` };
    for (const { action, number } of all.filter((step) => step.day === day)) {
      let picked = 0;
      const pick: Pick = (list) =>
        list[Math.floor(((noise(`${number} ${++picked}`) + 1) / 2) * list.length)] as (typeof list)[number];
      done.push(`${day}: ${action} ${actions[action]?.(ask, account, pick, day)}`);
    }
    const bought = account.purchases.reduce((sum, { cents }) => sum + cents, 0);
    const planned = upcoming(account)
      .filter(isMade)
      .reduce((sum, { cents }) => sum + cents, 0);
    if (owed(account) !== bought - paid) return { done, fault: `On ${day}, ${owed(account)} are owed.` };
    if (planned > owed(account)) return { done, fault: `On ${day}, ${planned} of ${owed(account)} are to be paid.` };
    if (overdue(account)) return { done, fault: `On ${day}, ${overdue(account)?.cents} are overdue.` };
    paid += onDay(day).reduce((sum, { cents }) => sum + cents, 0);
    announced = text(onDay(shiftDays(day, 1)));
  }
  return { done };
}

const first = Number(process.argv[2] ?? 1);
let faults = 0;
for (let walk = first; walk < first + 60 && faults < 3; walk++) {
  const days = steps({ from: begin, to: shiftDays(end, -60) });
  const pick = <T>(list: readonly T[], about: string): T =>
    list[Math.floor(((noise(`${walk} ${about}`) + 1) / 2) * list.length)] as T;
  let all = upTo(12).map((place) => ({
    day: pick(days, `day ${place}`),
    action: pick([...Object.keys(actions), 'buys', 'pays', 'pays'], `action ${place}`),
    number: `${walk} ${place}`,
  }));
  if (!live(all).fault) continue;
  faults += 1;
  for (const step of all) {
    const fewer = all.filter((other) => other !== step);
    if (live(fewer).fault) all = fewer;
  }
  const { done, fault } = live(all);
  console.log([`Walk ${walk}`, ...done, fault].join('\n  '));
}
if (!faults) console.log('Everybody pays what they owe, in time.');
process.exitCode = faults ? 1 : 0;
