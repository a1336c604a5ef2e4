import { usualReturn } from '../../../contract/growth.ts';
import type {
  AssetSource,
  IncomeSource,
  IncomeType,
  InvestmentSource,
  QuillmarkData,
  QuillmarkRecord,
  QuillmarkUpdate,
} from '../../../contract/quillmark.ts';
import { type Growing, retirementValue } from '../../shared/assets/retirement-value';
import { addDollars, cents, formatTotal } from '../../shared/util/money';
import { counted } from '../../shared/util/numbers';

export const main_url = '/quillmark/retirement/income';

/** The kinds of income and assets that people live on in retirement, in the order of the selection. */
export const kinds = ['income', 'investment', 'bank', 'property', 'vehicle', 'other'] as const;
export type Kind = (typeof kinds)[number];
export const isKind = (text: unknown): text is Kind => kinds.includes(text as Kind);

interface KindTexts {
  title: string;
  /** The label in the selection of kinds. */
  check: string;
  add: string;
  total: string;
  none: string;
}

export const kindTexts: Record<Kind, KindTexts> = {
  income: {
    title: 'Income',
    check: 'Income (work, pension, Social Security, rent)',
    add: 'Add an income source',
    total: 'Total Current Income',
    none: 'Work, a pension, Social Security, rent: whatever you live on, now or later.',
  },
  investment: {
    title: 'Investments',
    check: 'Investment and retirement accounts',
    add: 'Add an investment account',
    total: 'Total Current Balance',
    none: 'A 401(k), an IRA or a brokerage account: whatever grows until you retire.',
  },
  bank: {
    title: 'Bank Accounts',
    check: 'Bank accounts (savings, checking, CDs)',
    add: 'Add a bank account',
    total: 'Total Current Balance',
    none: 'Savings, checking and CDs carry you through hard times.',
  },
  property: {
    title: 'Real Estate',
    check: 'Real estate',
    add: 'Add a property',
    total: 'Total Current Value',
    none: 'A home of your own, or one that you rent out.',
  },
  vehicle: {
    title: 'Vehicles',
    check: 'Vehicles',
    add: 'Add a vehicle',
    total: 'Total Current Value',
    none: 'Cars, boats and whatever else takes you places.',
  },
  other: {
    title: 'Other Assets',
    check: 'Other assets (jewelry, antiques, etc.)',
    add: 'Add an asset',
    total: 'Total Current Value',
    none: 'Jewelry, antiques and whatever else you could sell.',
  },
};

export const incomeTypes: readonly (readonly [IncomeType, string])[] = [
  ['WORK', 'Work'],
  ['PENSION', 'Pension'],
  ['SSB', 'Social Security'],
  ['RENTAL', 'Rental'],
  ['OTHER', 'Other'],
];

/** In dollars per month. */
export const monthlyIncome = ({ annualIncome, uiAnnual }: IncomeSource): number =>
  uiAnnual ? annualIncome / 12 : annualIncome;

export const dollars = (amount: number | undefined): string => formatTotal(cents(amount ?? 0));

/** The same for an amount that may be unknown. */
export const known = (amount: number | null, unit = ''): string => (amount === null ? '—' : dollars(amount) + unit);

export const accountsOf = ({ investmentInfo }: QuillmarkRecord, kind: 'investment' | 'bank'): InvestmentSource[] =>
  (investmentInfo?.investmentSources ?? []).filter(({ type }) => (type === 'BANK') === (kind === 'bank'));

export const assetsOf = (
  { propertyInfo, vehicleInfo, otherInfo }: QuillmarkRecord,
  kind: 'property' | 'vehicle' | 'other',
): AssetSource[] =>
  ({
    property: propertyInfo?.propertySources,
    vehicle: vehicleInfo?.vehicleSources,
    other: otherInfo?.otherSources,
  })[kind] ?? [];

export interface SourceRow {
  id: string;
  name: string;
  details: string;
  amount: string;
}

function incomeDetails({ type, futureIncome, startAge, ended }: IncomeSource): string {
  const label = incomeTypes.find(([code]) => code === type)?.[1] ?? '';
  if (ended) return `${label}, has ended`;
  return futureIncome && startAge ? `${label}, from age ${startAge}` : label;
}

/**
 * Whether the retirement plan may lack what the member pays into this account. Most people pay into one each month, but
 * only the account's own form asks for it.
 */
export const lacksContribution = (record: QuillmarkRecord, { type, monthlyContribution }: InvestmentSource): boolean =>
  isWorking(record) && type !== 'BANK' && monthlyContribution === undefined;

const accountTypes = { BANK: 'Bank account', INVESTMENT: 'Investments', RETIREMENT: 'Retirement account' };

function accountDetails(record: QuillmarkRecord, account: InvestmentSource): string {
  if (account.monthlyContribution) return `${dollars(account.monthlyContribution)} saved each month`;
  return lacksContribution(record, account) ? 'Monthly savings not entered yet' : accountTypes[account.type];
}

/**
 * The source with this key. That is its id or, for a new source, the place that it gets in the list: if it was added and
 * the answer was lost, the form goes on with it.
 */
export const sourceAt = <T extends { id: string }>(sources: readonly T[], key: string): T | undefined =>
  sources.find(({ id }) => id === key) ?? sources[Number(key)];

/** What a list of sources is called or, while the form of one is open, that source. */
export function titleOf(record: QuillmarkRecord, kind: Kind, key: string | null): string {
  const { title, add } = kindTexts[kind];
  return key === null ? title : (sourceAt(rowsOf(record, kind), key)?.name ?? add);
}

/** Whether the key belongs to a source that has been removed. */
export const isRemoved = (record: QuillmarkRecord, kind: Kind, key: string): boolean =>
  Number.isNaN(Number(key)) && !sourceAt(rowsOf(record, kind), key);

export function rowsOf(record: QuillmarkRecord, kind: Kind): SourceRow[] {
  if (kind === 'income')
    return (record.incomeInfo?.incomeSources ?? []).map((source) => ({
      id: source.id,
      name: source.name,
      details: incomeDetails(source),
      amount: `${dollars(monthlyIncome(source))}/mo`,
    }));
  if (kind === 'investment' || kind === 'bank')
    return accountsOf(record, kind).map((account) => ({
      id: account.id,
      name: account.name,
      details: accountDetails(record, account),
      amount: dollars(account.balance),
    }));
  return assetsOf(record, kind).map(({ id, name, value, loanIds }) => ({
    id,
    name,
    details: loanIds.length ? `${counted(loanIds.length, 'loan')} on it` : 'No loans on it',
    amount: dollars(value),
  }));
}

/**
 * The name of the total of all income, until one of its parts is listed, too: together, the member would seem to earn more.
 * Income that begins later isn't a part of it.
 */
export function wholeIncome({ incomeInfo }: QuillmarkRecord): string | undefined {
  const sources = incomeInfo?.incomeSources ?? [];
  const [source, ...others] = sources.filter(({ futureIncome, ended }) => !futureIncome && !ended);
  return source?.total && source.annualIncome && !others.length ? source.name : undefined;
}

/** The member hasn't retired yet. */
export const isWorking = ({ retirementInfo }: QuillmarkRecord): boolean => !!retirementInfo && !retirementInfo.retired;

/** The age at which the member's whole income after work is paid, if a part of it begins after they retire. */
export function lastStart({ incomeInfo, retirementInfo, age }: QuillmarkRecord): number | undefined {
  const end = retirementInfo?.retired ? age : Math.max(age, retirementInfo?.retirementAge ?? age);
  const starts = (incomeInfo?.incomeSources ?? [])
    .filter(({ futureIncome, incomeLastsOption }) => futureIncome && incomeLastsOption !== 'Until I retire')
    .map(({ startAge }) => startAge ?? 0);
  const last = Math.max(0, ...starts);
  return last > end ? last : undefined;
}

/**
 * Whether the member may have forgotten Social Security, as many people do. Retired members have already entered all that
 * they live on.
 */
export const lacksSocialSecurity = ({ incomeInfo, retirementInfo }: QuillmarkRecord): boolean =>
  !incomeInfo?.incomeSources.some(({ type }) => type === 'SSB') &&
  !(retirementInfo?.retired && incomeInfo?.totalCurrentMonthlyIncome);

/** The totals of a kind: now, and at retirement if that differs. For accounts, also the monthly contributions. */
export function totalsOf(record: QuillmarkRecord, kind: Kind): { now: string; later?: string; saved?: string } {
  const { incomeInfo } = record;
  const works = isWorking(record);
  if (kind === 'income') {
    const start = lastStart(record);
    const when = start ? `starting at ${start}` : 'when you retire';
    return {
      now: `${dollars(incomeInfo?.totalCurrentMonthlyIncome)}/mo`,
      later: works ? `${dollars(incomeInfo?.totalMonthlyIncomeAtRetirement)}/mo ${when}` : undefined,
    };
  }
  if (kind === 'investment' || kind === 'bank') {
    const accounts = accountsOf(record, kind);
    const monthly = addDollars(...accounts.map(({ monthlyContribution = 0 }) => monthlyContribution));
    const now = dollars(addDollars(...accounts.map(({ balance }) => balance)));
    const later = dollars(addDollars(...accounts.map((account) => worthAtRetirement(record, account))));
    return {
      now,
      later: works && later !== now ? `${later} when you retire` : undefined,
      saved: monthly ? `Monthly Contribution: ${dollars(monthly)}` : undefined,
    };
  }
  return { now: dollars(addDollars(...assetsOf(record, kind).map(({ value }) => value))) };
}

/** In today's dollars, as on the account's page. */
export const worthAtRetirement = (
  { retirementInfo, age }: QuillmarkRecord,
  growing: Growing & { type?: string },
): number =>
  (retirementInfo &&
    retirementValue(
      { ...growing, annualReturn: growing.annualReturn ?? usualReturn(growing.type === 'BANK', retirementInfo) },
      { ...retirementInfo, age },
    )) ||
  0;

/**
 * Asks for other bank accounts if those in the app hold less than the member has told us of: their balances replace what was
 * entered before, even if only a checking account was added.
 */
export const otherSavings = ({ savings = 0, investmentInfo }: QuillmarkRecord): string =>
  savings > (investmentInfo?.totalBankBalance ?? 0)
    ? `You told us of ${dollars(savings)} in the bank. If some of it is in another account, add that one, too.`
    : '';

/** The flags that store whether the member has anything of this kind, and whether its details are still missing. */
export function kindUpdate(kind: Kind, selected: boolean, needed: boolean): QuillmarkUpdate {
  return {
    income: { incomeInfo: { incomeSelected: selected, incomeInfoNeeded: needed } },
    investment: { investmentInfo: { investmentSelected: selected, investmentInfoNeeded: needed } },
    bank: { investmentInfo: { bankSelected: selected, bankInfoNeeded: needed } },
    property: { propertyInfo: { propertySelected: selected, propertyInfoNeeded: needed } },
    vehicle: { vehicleInfo: { vehicleSelected: selected, vehicleInfoNeeded: needed } },
    other: { otherInfo: { otherSelected: selected, otherInfoNeeded: needed } },
  }[kind];
}

/**
 * Whether the member has selected this kind. If they haven't decided yet, it depends on whether there are any sources.
 * Income is always selected.
 */
export function isSelected(record: QuillmarkRecord, kind: Kind): boolean {
  const { incomeInfo, investmentInfo, propertyInfo, vehicleInfo, otherInfo } = record;
  const selected = {
    income: incomeInfo?.incomeSelected,
    investment: investmentInfo?.investmentSelected,
    bank: investmentInfo?.bankSelected,
    property: propertyInfo?.propertySelected,
    vehicle: vehicleInfo?.vehicleSelected,
    other: otherInfo?.otherSelected,
  }[kind];
  return selected ?? (kind === 'income' || rowsOf(record, kind).length > 0);
}

/** The score needs the member's income, which is missing. */
export const needsIncome = ({ income }: QuillmarkRecord): boolean => income === null;

export const needsExpenses = ({ expensesInfo }: QuillmarkRecord): boolean => expensesInfo?.expensesInfoNeeded ?? true;

/** The member's income and expenses of a month; null while they are unknown. */
export const monthOf = (record: QuillmarkRecord): { income: number | null; expenses: number | null } => ({
  income: needsIncome(record) ? null : (record.incomeInfo?.totalCurrentMonthlyIncome ?? 0),
  expenses: needsExpenses(record) ? null : (record.expensesInfo?.totalExpenses ?? 0),
});

/** The data that the forms for sources need. */
export interface SourceData extends QuillmarkData {
  /** Loans that can be linked to a home or a vehicle. */
  loans: { id: string; name: string; kind: 'property' | 'vehicle' }[];
  glossary: Partial<Record<string, string>>;
}

/** The flags for the whole selection. Kinds that are selected but have no sources are marked as missing. */
export function checklistUpdate(record: QuillmarkRecord, chosen: readonly Kind[]): QuillmarkUpdate {
  const update: Record<string, object> = {};
  for (const kind of kinds) {
    const is_chosen = chosen.includes(kind);
    const flags = kindUpdate(kind, is_chosen, is_chosen && !rowsOf(record, kind).length);
    // Bank accounts and investments are stored in the same section.
    for (const [section, fields] of Object.entries(flags))
      update[section] = { ...update[section], ...(fields as object) };
  }
  return update;
}
