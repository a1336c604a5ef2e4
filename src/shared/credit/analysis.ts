/*
 * Turns a bureau report into the figures, chart points and ratings behind each factor of a credit
 * score. `analyze` flattens the report's groups into `Account` objects with parsed times, sets
 * collections apart from loans, and derives the factors from those lists. Whatever depends on a
 * day goes through `wasOpen` and `ageOn`, so charts and ratings count accounts alike. The caller
 * passes `today` in; nothing here reads the clock or changes the report.
 */
import { givenName, limitOf, reportedBalance } from '../../../contract/account.ts';
import { monthsPassed } from '../../../contract/days.ts';
import { limitUse, revolvingGroups } from '../../../contract/score.ts';
import type { BureauReport, LoanGroup, TradelineRecord } from '../../../contract/report.ts';
import { DateToText, dayOf, readDate } from '../util/dates';
import { addDollars } from '../util/money';
import { counted } from '../util/numbers';

export type Rating = 'Excellent' | 'Good' | 'Fair' | 'Poor';

/** A value on a day, for charts. */
interface Point {
  date: string;
  value: number;
}

/** The report, arranged by the factors of a score. A rating is missing if there is nothing to rate. */
export interface CreditAnalysis {
  /** Accounts with missed payments: the latest one of each, and when it was reported. */
  historyAcc: { id: string; name: string; status: string; shortdate: string; date: string }[];
  /**
   * Counts reported months over all loans, not accounts: two loans with 24 rated months each give
   * a total of 48.
   */
  payments: { on_time: number; total: number };
  /**
   * One point for each year shown, with the number of late months in that year. A year without any
   * has the value 0.
   */
  missed: Point[];
  /** Collections and public records at the end of each year. */
  derogatory: Point[];
  /**
   * `used` and `limit` are in dollars and `share` is in percent. `share` is null when `limitUse`
   * finds nothing to measure.
   */
  utilization: { used: number; limit: number; share: number | null; cards: CardUse[] };
  /** Open accounts, the oldest first. */
  ageAcc: { id: string; accountName: string; qfAccountType: string; displayedTradelineAge: string }[];
  /** The average age of the accounts that were open on each day, in months. */
  ageGraph: Point[];
  divers: { total: number; kinds: { name: string; opened: number; closed: number }[] };
  payment_rating?: Rating;
  /**
   * This rating is always set, because a report without collections and public records is itself a
   * good result.
   */
  collection_rating: Rating;
  utilization_rating?: Rating;
  age_rating?: Rating;
  diversity_rating?: Rating;
  inq_rating: Rating;
}

interface CardUse {
  id: string;
  name: string;
  balance: number;
  limit: number;
  /** In percent. */
  share: number;
}

/**
 * Includes the current year, so in 2025 the charts by year run from 2020 to 2025.
 */
const years_shown = 6;

/** Kinds of loans, in the order of the colors. */
export const kinds: { name: string; groups: LoanGroup[] }[] = [
  { name: 'Cards & credit lines', groups: [...revolvingGroups] },
  { name: 'Home loans', groups: ['home', 'heloc'] },
  { name: 'Car loans', groups: ['auto'] },
  { name: 'Student loans', groups: ['student'] },
  { name: 'Installment loans', groups: ['install'] },
  { name: 'Other accounts', groups: ['unknown'] },
];

/** Turns an age in months into "4 years, 2 months". */
export function ageText(age: number): string {
  // Averages bring fractions here, so both parts are rounded down: 50.7 months is 4 years and 2
  // months.
  const months = Math.floor(age % 12);
  return counted(Math.floor(age / 12), 'year') + (months > 0 ? `, ${counted(months, 'month')}` : '');
}

/** The best rating whose lower limit `value` reaches. Higher values are better. */
const rate = (value: number, [excellent, good, fair]: [number, number, number]): Rating => {
  // The limits must fall from left to right. Where less is better, callers negate both value and
  // limits: a use of 30% becomes -30, misses -29, reaches -49 and is "Fair".
  if (value >= excellent) return 'Excellent';
  if (value >= good) return 'Good';
  return value >= fair ? 'Fair' : 'Poor';
};

/**
 * An unreadable date becomes NaN. Comparisons with NaN are false, so such an account or record
 * drops out of counts by day instead of throwing.
 */
const timeOf = (text: string): number => readDate(text)?.getTime() ?? NaN;

interface Account {
  record: TradelineRecord;
  group: LoanGroup;
  opened: number;
  /** Infinity while the account is open. */
  closed: number;
}

/** The bureau leaves out empty groups. */
const groupsOf = ({ accounts }: BureauReport, type: 'opened' | 'closed') =>
  Object.entries((accounts as Partial<typeof accounts>).tradelines?.[type] ?? {}).map(
    ([group, records]) => [group as LoanGroup, Array.isArray(records) ? records : []] as const,
  );

export const openAccounts = (report: BureauReport, loan_group: LoanGroup): TradelineRecord[] =>
  groupsOf(report, 'opened').flatMap(([group, records]) => (group === loan_group ? records : []));

/**
 * The closing time comes from the list that holds the record: accounts listed as opened get
 * Infinity, whatever their `dateClosed` says.
 */
function accountsOf(report: BureauReport, type: 'opened' | 'closed'): Account[] {
  return groupsOf(report, type).flatMap(([group, records]) =>
    records.map((record) => ({
      record,
      group,
      opened: timeOf(record.dateOpened),
      closed: type === 'closed' ? timeOf(record.dateClosed) : Infinity,
    })),
  );
}

/** The age of an account on a day, in full months, as the score counts it. */
const ageOn = (day: string, { opened }: Account): number => monthsPassed(dayOf(new Date(opened)), day);

/**
 * Curried, to be passed to `filter`. An account counts from the moment it was opened, but no
 * longer at the moment it was closed.
 */
const wasOpen =
  (time: number) =>
  ({ opened, closed }: Account): boolean =>
    opened <= time && closed > time;

interface LatePayment {
  year: number;
  /** January is 0. */
  month: number;
  /**
   * A multiple of 30, from 30 to 180.
   */
  days: number;
}

/** Late payments, the newest first. */
function latePayments({ payStatusStartDate, payStatusHistory }: TradelineRecord): LatePayment[] {
  // Only year and month matter here. The month counts from 1, unlike in `Date`.
  const [year = 0, month = 0] = payStatusStartDate.split(/[-/T]/).map(Number);
  // The first sign belongs to the start month and each further one to the month before. With a
  // start of 2024-03, the sign at index 3 gives month -1, which `Date` turns into December 2023. A
  // "2" there means 60 days late.
  return [...payStatusHistory].flatMap((sign, ago) => {
    if (!/[1-6]/.test(sign)) return [];
    const date = new Date(year, month - 1 - ago);
    return { year: date.getFullYear(), month: date.getMonth(), days: Number(sign) * 30 };
  });
}

/** `today` is "YYYY-MM-DD". */
export function analyze({ report, today }: { report: BureauReport; today: string }): CreditAnalysis {
  const all = [...accountsOf(report, 'opened'), ...accountsOf(report, 'closed')];
  const loans = all.filter(({ group }) => group !== 'collections');
  const collections = all.filter(({ group }) => group === 'collections');
  // Infinity marks open accounts. A closed account whose closing date can't be read has NaN, and
  // so isn't taken for an open one.
  const open = loans.filter(({ closed }) => closed === Infinity);
  const now = timeOf(today);
  const years = Array.from({ length: years_shown }, (_, i) => Number(today.slice(0, 4)) - years_shown + 1 + i);
  const byYear = (value: (year: number) => number): Point[] =>
    years.map((year) => ({ date: `${year}-01-01`, value: value(year) }));

  const late = loans.map(({ record }) => ({ record, missed: latePayments(record) }));
  const signs = loans.flatMap(({ record }) => [...record.payStatusHistory]);
  // Signs other than C and 1 to 6 are left out of both counts, so months without a usable status
  // don't lower the share.
  const payments = {
    on_time: signs.filter((sign) => sign === 'C').length,
    total: signs.filter((sign) => /[C1-6]/.test(sign)).length,
  };

  const filed = report.publicRecords.map(({ dateFiledDisplay }) => timeOf(dateFiledDisplay));
  // A collection counts only while it is open, but a public record counts from its filing day on.
  // The yearly chart and the rating share this function.
  const derogatory = (time: number): number =>
    collections.filter(wasOpen(time)).length + filed.filter((date) => date <= time).length;

  const utilization = useOf(open);
  const ages = open.map((account) => ageOn(today, account));
  // Twelve firsts of a month, then today. For 2025-06-15 they run from 2024-06-01 to 2025-05-01,
  // followed by 2025-06-15. Days without an open loan get no point, as an average of 0 would be
  // misleading.
  const ageGraph = Array.from({ length: 13 }, (_, i): Point[] => {
    const time = new Date(now);
    // The day is set in the same call as the month. Otherwise the 31st would spill over into the
    // next month when the target month is shorter.
    if (i < 12) time.setMonth(time.getMonth() - 12 + i, 1);
    const date = dayOf(time);
    const then = loans.filter(wasOpen(time.getTime())).map((account) => ageOn(date, account));
    return then.length ? [{ date, value: average(then) }] : [];
  }).flat();
  const mix = kinds
    .map(({ name, groups }) => {
      const countOf = (list: Account[]): number => list.filter(({ group }) => groups.includes(group)).length;
      // `loans` holds open and closed accounts, so the difference is the closed ones: 5 in all
      // with 3 open leaves 2.
      return { name, opened: countOf(open), closed: countOf(loans) - countOf(open) };
    })
    .filter(({ opened, closed }) => opened + closed > 0);

  // The yearly derogatory points use the last millisecond of the year, but no later than today. In
  // `collection_rating`, Infinity keeps "Excellent" out of reach once anything was filed or
  // collected: nothing outstanding gives "Good", one item "Fair", two "Poor". For inquiries, 0 is
  // "Excellent", 2 is "Good", 4 is "Fair" and 5 is "Poor".
  return {
    historyAcc: late.flatMap(({ record, missed: [newest] }) =>
      newest
        ? {
            id: record.tradeLineLogicalId,
            name: givenName(record),
            status: `${newest.days} days late`,
            shortdate: DateToText(new Date(newest.year, newest.month), { shortM: true, noDate: true }),
            // Lenders report each month on the first of the next.
            date: DateToText(new Date(newest.year, newest.month + 1), { shortM: true }),
          }
        : [],
    ),
    payments,
    missed: byYear((year) => late.flatMap(({ missed }) => missed).filter((payment) => payment.year === year).length),
    derogatory: byYear((year) => derogatory(Math.min(now, new Date(year + 1, 0).getTime() - 1))),
    utilization,
    ageAcc: open
      .toSorted((a, b) => a.opened - b.opened)
      .map((account) => ({
        id: account.record.tradeLineLogicalId,
        accountName: givenName(account.record),
        qfAccountType: account.record.qfAccountType,
        displayedTradelineAge: ageText(ageOn(today, account)),
      })),
    ageGraph,
    divers: { total: open.length, kinds: mix },

    payment_rating: payments.total ? rate(payments.on_time / payments.total, [1, 0.99, 0.97]) : undefined,
    // Collections that were paid stay on the report, but count less.
    collection_rating: !collections.length && !filed.length ? 'Excellent' : rate(-derogatory(now), [Infinity, 0, -1]),
    utilization_rating: utilization.share === null ? undefined : rate(-utilization.share, [-9, -29, -49]),
    age_rating: ages.length ? rate(average(ages) / 12, [10, 5, 2]) : undefined,
    diversity_rating: open.length ? rate(mix.filter(({ opened }) => opened).length, [3, 2, 1]) : undefined,
    inq_rating: rate(-report.inquiries.length, [0, -2, -4]),
  };
}

const average = (values: number[]): number => values.reduce((sum, value) => sum + value, 0) / (values.length || 1);

/** How much of the credit limits the member uses. */
function useOf(open: Account[]): CreditAnalysis['utilization'] {
  // Cards without a limit are dropped first, since their share would divide by zero.
  const cards = open
    .filter(({ group, record }) => revolvingGroups.includes(group) && limitOf(record) > 0)
    .map(({ record }): CardUse => {
      const [balance, limit] = [reportedBalance(record) / 100, limitOf(record) / 100];
      const share = Math.round((balance / limit) * 100);
      return { id: record.tradeLineLogicalId, name: givenName(record), balance, limit, share };
    });
  // Null has to be kept as it is: `Math.round(null)` is 0, which would be rated "Excellent".
  const share = limitUse(cards);
  return {
    used: addDollars(...cards.map(({ balance }) => balance)),
    limit: addDollars(...cards.map(({ limit }) => limit)),
    share: share === null ? null : Math.round(share),
    cards,
  };
}
