import type { AssetKind } from '../../contract/assets.ts';
import { grown, type Rates, usualReturn } from '../../contract/growth.ts';
import type {
  IncomeSource,
  InvestmentSource,
  PropertySource,
  QuillmarkRecord,
  RetirementPlan,
} from '../../contract/quillmark.ts';
import { dayFromNow } from '../core/clock.ts';
import { centsOf } from '../core/cents.ts';
import { accountId, accountsOf, isOwed, nameOf } from '../figures/account.ts';
import { balance, valueOf } from '../figures/balances.ts';
import { scoreOf } from '../figures/credit.ts';
import {
  ageOf,
  awaitsRetirement,
  currentSources,
  expensesOf,
  incomeOf,
  isTotal,
  isWhole,
  lastsUntil,
  pays,
  savingsOf,
  sourcesOf,
  yearsPaid,
} from '../figures/household.ts';
import type { Account } from '../records/money-records.ts';
import { checkingAccounts } from './reported-bills.ts';
import { scoresOf } from './quillmark-scores.ts';
import type { Member } from '../state.ts';

const total = (amounts: number[]): number => amounts.reduce((sum, amount) => sum + centsOf(amount), 0) / 100;

/** The member's answers, completed with what we know about their accounts, assets, income and expenses. */
export function scoreRecord(member: Member): QuillmarkRecord {
  const { quillmark, signon } = member;
  const checkingLinked = checkingAccounts(member).length > 0;
  const answers = { ...quillmark, checkingLinked, checkingAccount: checkingLinked || quillmark.checkingAccount };
  const age = ageOf(member);
  const income = incomeOf(member);
  if (!signon.full) return { ...answers, age, income };

  const retirementInfo = retirement(member, age);
  const incomeInfo = earnings(member, age, retirementInfo);
  const assets = (kind: AssetKind): PropertySource[] => assetsOf(member, kind);
  const record: QuillmarkRecord = {
    ...answers,
    age,
    income,
    incomeInfo,
    expensesInfo: expenses(member),
    investmentInfo: investments(member, retirementInfo),
    propertyInfo: { ...answers.propertyInfo, propertySources: assets('property') },
    vehicleInfo: { ...answers.vehicleInfo, vehicleSources: assets('vehicle') },
    otherInfo: { ...answers.otherInfo, otherSources: assets('other') },
    retirementInfo,
  };
  record.retirementPlan = planOf(record);
  const debts = accountsOf(member).filter((account) => isOwed(account) && account.Key !== 'home');
  return {
    ...record,
    quillMark: scoresOf(record, {
      credit: scoreOf(member).score,
      debt: total(debts.map((account) => balance(member, account) / 100)),
      reopened: member.reopened,
    }),
  };
}

// Income

type Earnings = NonNullable<QuillmarkRecord['incomeInfo']>;

const monthly = ({ annualIncome, uiAnnual }: IncomeSource): number => (uiAnnual ? annualIncome / 12 : annualIncome);

/** How often the member has changed their income. They can do so ten times within 30 days. */
export function incomeLimit({
  incomeChanges = [],
}: Member): Pick<Earnings, 'incomeUpdateCount' | 'daysUntilIncomeUnlocked'> {
  const month = incomeChanges.filter((day) => day > dayFromNow(-30));
  // Another change is possible once the tenth newest one is 30 days old.
  const day = month.at(-10);
  const ago = day ? Math.round((Date.parse(dayFromNow(0)) - Date.parse(day)) / 86_400_000) : 30;
  return { incomeUpdateCount: month.length, daysUntilIncomeUnlocked: 30 - ago };
}

/**
 * The monthly income from each source that pays after work has ended, how many years after that it begins, and for how many
 * it then lasts: Social Security, for example, often begins later, and a part-time job ends.
 */
function incomeAfterWork(
  sources: readonly IncomeSource[],
  age: number,
  plans: QuillmarkRecord['retirementInfo'],
): { amount: number; wait: number; lasts: number }[] {
  return sources.flatMap((source) => {
    const years = yearsPaid(source, age) + (plans?.monthsTillRetirement ?? 0) / 12;
    if (!pays(source, Math.max(0, years), true)) return [];
    const lasts = lastsUntil(source) === 'Other' ? (source.yearsIncomeLasts ?? 0) - Math.max(0, years) : Infinity;
    return { amount: monthly(source), wait: Math.max(0, -years), lasts };
  });
}

function earnings(member: Member, age: number, plans: QuillmarkRecord['retirementInfo']): Earnings | undefined {
  const info = member.quillmark.incomeInfo;
  if (!info) return undefined;
  const incomeSources = sourcesOf(member);
  const current = currentSources(member);
  const annual = incomeOf(member) ?? 0;
  const later = incomeAfterWork(incomeSources, age, plans);
  const last = Math.max(0, ...later.map(({ wait }) => wait));
  return {
    ...info,
    ...incomeLimit(member),
    incomeSources: incomeSources.map((source) => ({
      ...source,
      ended:
        yearsPaid(source, age) >= 0 &&
        !awaitsRetirement(source, member.quillmark.retirementInfo) &&
        !current.includes(source),
      total: isTotal(source),
    })),
    totalCurrentAnnualIncome: annual,
    totalCurrentMonthlyIncome: Math.round(centsOf(annual) / 12) / 100,
    totalMonthlyIncomeAtRetirement: total(
      later.filter(({ wait, lasts }) => wait + lasts > last).map(({ amount }) => amount),
    ),
  };
}

// Expenses

function expenses(member: Member): QuillmarkRecord['expensesInfo'] {
  const { amount, usual } = expensesOf(member);
  return {
    ...member.quillmark.expensesInfo,
    expensesInfoNeeded: amount === null,
    autoDeterminedMonthlyExpenses: usual,
    monthlyHouseholdExpenses: amount ?? 0,
    totalExpenses: amount ?? 0,
  };
}

// What the member owns

/** Whether an investment account is for retirement. It only looks for whole words, because "Miranda" contains "ira". */
const isRetirement = ({ qfAccountType, accountName }: Account): boolean =>
  /\b(401|ira|roth|retirement)/i.test(`${qfAccountType} ${accountName}`);

/** The bank and investment accounts, with their current balances and the contributions that the member has entered. */
function investments(member: Member, plan: QuillmarkRecord['retirementInfo']): QuillmarkRecord['investmentInfo'] {
  const info: Partial<NonNullable<QuillmarkRecord['investmentInfo']>> | undefined = member.quillmark.investmentInfo;
  const investmentSources = accountsOf(member)
    .filter(({ Key }) => Key === 'bank' || Key === 'inv')
    .map((account): InvestmentSource => {
      const id = accountId(account);
      const kind = account.Key === 'bank' ? 'BANK' : 'INVESTMENT';
      const type = account.Key === 'inv' && isRetirement(account) ? 'RETIREMENT' : kind;
      const monthlyContribution = info?.investmentSources?.find((source) => source.id === id)?.monthlyContribution;
      const { annualReturn } = account.tradeLineUserData.financialAccountUserData ?? {};
      const money = { balance: balance(member, account) / 100, monthlyContribution, annualReturn };
      return { id, name: nameOf(account), type, ...money, financialAccountId: id };
    });
  const sumOf = (type?: string): number =>
    total(investmentSources.filter((source) => !type || source.type === type).map((source) => source.balance));
  return {
    ...info,
    investmentSources,
    totalBankBalance: savingsOf(member),
    totalRetirementBalance: sumOf('RETIREMENT'),
    totalInvestmentCurrentBalance: sumOf(),
    totalInvestmentBalanceAtRetirement: Math.round(
      plan ? savedAfter(plan.monthsTillRetirement / 12, investmentSources, plan) : sumOf(),
    ),
  };
}

function assetsOf(member: Member, kind: AssetKind): PropertySource[] {
  const open = new Set(accountsOf(member).map(accountId));
  return member.money.assets
    .filter((asset) => asset.kind === kind)
    .map((asset) => ({
      id: asset.id,
      name: asset.name,
      type: kind.toUpperCase(),
      value: valueOf(member, asset) / 100,
      loanIds: asset.loans.filter((loan) => open.has(loan)),
      primaryHome: asset.primaryHome,
      monthlyRentalComp: asset.monthlyRentalComp ?? undefined,
      propertyTaxRate: asset.propertyTaxRate ?? undefined,
      taxFilingStatus: asset.taxFilingStatus ?? undefined,
      annualGrowthRate: asset.annualGrowthRate ?? undefined,
    }));
}

// Retirement, in today's dollars

type Saved = Pick<InvestmentSource, 'balance' | 'monthlyContribution' | 'annualReturn'> & { type?: string };

/** What all of this comes to after this many years. */
const savedAfter = (years: number, sources: readonly Saved[], rates: Rates): number =>
  sources.reduce((sum, source) => {
    const annualReturn = source.annualReturn ?? usualReturn(source.type === 'BANK', rates);
    const { growth, monthlyGrowth } = grown(years, { annualReturn, inflation: rates.inflation });
    return sum + source.balance * growth + (source.monthlyContribution ?? 0) * monthlyGrowth;
  }, 0);

function retirement({ quillmark, reopened }: Member, age: number): QuillmarkRecord['retirementInfo'] {
  const info = quillmark.retirementInfo;
  if (!info) return undefined;
  const { annualReturn = 6, inflation = 2.5 }: Partial<typeof info> = info;
  const years = info.retired ? 0 : Math.max(0, Math.min(info.retirementAge, 100) - age);
  return {
    ...info,
    retirementInfoNeeded: !!reopened?.includes('incomeAndAssetsScore'),
    annualReturn,
    inflation,
    monthsTillRetirement: years * 12,
    monthlyGrowth: grown(years, { annualReturn, inflation }).monthlyGrowth,
  };
}

/** The share of their income that members need after they retire. */
const enough = 0.8;
/** The share of their savings that retired members can spend each year without running out too early. */
const taken = 0.04;

function planOf(record: QuillmarkRecord): RetirementPlan | undefined {
  const { age, retirementInfo, incomeInfo, expensesInfo, investmentInfo, otherInfo } = record;
  if (!retirementInfo || !investmentInfo) return undefined;
  const years = retirementInfo.monthsTillRetirement / 12;
  const income = incomeInfo?.totalCurrentMonthlyIncome ?? 0;
  const spent = expensesInfo?.totalExpenses ?? 0;
  const basis = retirementInfo.retired || !income ? 'expenses' : 'income';
  const sources = incomeAfterWork(incomeInfo?.incomeSources ?? [], age, retirementInfo);
  const { investmentSources, totalBankBalance } = investmentInfo;
  // Until there is a bank account, this balance is what the member has told us of.
  const has_bank = investmentSources.some(({ type }) => type === 'BANK');
  const stated = has_bank ? [] : [{ type: 'BANK', balance: totalBankBalance ?? 0 }];
  const sellable = (otherInfo?.otherSources ?? []).map(({ value, annualGrowthRate }) => ({
    balance: value,
    annualReturn: annualGrowthRate ?? retirementInfo.inflation,
  }));
  const saved = [...investmentSources, ...stated, ...sellable];
  const savedIn = (year: number): number => savedAfter(year, saved, retirementInfo);
  return {
    needed: Math.round(basis === 'income' ? income * enough : spent),
    basis,
    // Savings have to last for 25 years, and take the place of an income before it begins and after it ends. So an income
    // counts for the share of these years in which it is paid.
    fromIncome: Math.round(
      total(sources.map(({ amount, wait, lasts }) => amount * Math.max(0, Math.min(1 - taken * wait, taken * lasts)))) +
        rent(record),
    ),
    fromSavings: Math.round((savedIn(years) * taken) / 12),
    savings: Array.from({ length: years + 1 }, (_, year) => ({ age: age + year, balance: Math.round(savedIn(year)) })),
  };
}

/**
 * The monthly rent from properties, after property taxes. The home that the member lives in brings none. Rent that is
 * also listed as an income isn't counted twice: if that income names none of the properties, it can be from any whose rent
 * isn't listed. The whole income of a retired member contains it, too.
 */
function rent({ propertyInfo, incomeInfo }: QuillmarkRecord): number {
  const properties = propertyInfo?.propertySources ?? [];
  const rents = incomeInfo?.incomeSources.filter((source) => source.type === 'RENTAL' || isWhole(source)) ?? [];
  const isOf = (source: IncomeSource, { name }: PropertySource): boolean =>
    source.associatedPropertyName?.toLowerCase() === name.toLowerCase();
  const others = properties
    .filter(({ primaryHome, monthlyRentalComp }) => monthlyRentalComp && !primaryHome)
    .filter((property) => !rents.some((source) => isOf(source, property)))
    .map((property) =>
      Math.max(0, (property.monthlyRentalComp ?? 0) - (property.value * (property.propertyTaxRate ?? 0)) / 1200),
    );
  const unnamed = rents.filter((source) => !source.ended && !properties.some((property) => isOf(source, property)));
  return Math.max(0, total(others) - total(unnamed.map(monthly)));
}
