import type { AssetKind } from '../../contract/assets.ts';
import type {
  IncomeSource,
  InvestmentSource,
  PropertySource,
  QuillmarkRecord,
  RetirementPlan,
} from '../../contract/quillmark.ts';
import { dayFromNow } from '../core/clock.ts';
import { centsOf } from '../core/cents.ts';
import { accountId, accountsOf, balance, isDebt, nameOf, valueOf } from '../figures/account.ts';
import { scoreOf } from '../figures/credit.ts';
import { ageOf, expensesOf, incomeOf, lastsUntil, startOf } from '../figures/household.ts';
import type { Account } from '../seed/money-records.ts';
import { scoresOf } from './quillmark-scores.ts';
import type { Member } from '../core/state.ts';

const total = (amounts: number[]): number => amounts.reduce((sum, one) => sum + centsOf(one), 0) / 100;

/** What the member told, with all that is known of their money put in and added up. */
export function scoreRecord(member: Member): QuillmarkRecord {
  const { quillmark: told, signon } = member;
  const age = ageOf(member);
  if (!signon.full) return { ...told, age };

  const retirementInfo = retirement(member, age);
  const incomeInfo = earnings(member, age, retirementInfo?.retirementAge ?? age);
  const assets = (kind: AssetKind): PropertySource[] => assetsOf(member, kind);
  const record: QuillmarkRecord = {
    ...told,
    age,
    income: incomeOf(member),
    incomeInfo,
    expensesInfo: expenses(member),
    investmentInfo: investments(member, retirementInfo),
    propertyInfo: { ...told.propertyInfo, propertySources: assets('property') },
    vehicleInfo: { ...told.vehicleInfo, vehicleSources: assets('vehicle') },
    otherInfo: { ...told.otherInfo, otherSources: assets('other') },
    retirementInfo,
  };
  record.retirementPlan = planOf(record);
  const debts = accountsOf(member).filter((one) => isDebt(one) && one.Key !== 'home');
  return {
    ...record,
    quillMark: scoresOf(record, {
      credit: scoreOf(member).score,
      debt: total(debts.map((one) => balance(member, one) / 100)),
      reopened: member.reopened,
    }),
  };
}

// Income

type Earnings = NonNullable<QuillmarkRecord['incomeInfo']>;

const monthly = ({ annualIncome, uiAnnual }: IncomeSource): number => (uiAnnual ? annualIncome / 12 : annualIncome);

/** Whether there is still money of it at an age of retirement. */
function lasts(source: IncomeSource, age: number, retirementAge: number): boolean {
  const start = startOf(source, age);
  const until = lastsUntil(source);
  if (until === 'Until I retire' || start > retirementAge) return false;
  return until !== 'Other' || start + (source.yearsIncomeLasts ?? 0) > retirementAge;
}

/** Ten changes within thirty days are all. */
export function incomeLimit({
  incomeChanges = [],
}: Member): Pick<Earnings, 'incomeUpdateCount' | 'daysUntilIncomeUnlocked'> {
  const month = incomeChanges.filter((day) => day > dayFromNow(-30));
  // The tenth newest has to be a month old.
  const day = month.at(-10);
  const ago = day ? Math.round((Date.parse(dayFromNow(0)) - Date.parse(day)) / 86_400_000) : 30;
  return { incomeUpdateCount: month.length, daysUntilIncomeUnlocked: 30 - ago };
}

function earnings(member: Member, age: number, retirementAge: number): Earnings | undefined {
  const told = member.quillmark.incomeInfo;
  if (!told) return undefined;
  // The member may only have said that there is some.
  const { incomeSources = [] }: Partial<Earnings> = told;
  const later = incomeSources.filter((one) => lasts(one, age, retirementAge));
  const annual = incomeOf(member);
  return {
    ...told,
    ...incomeLimit(member),
    incomeSources,
    totalCurrentAnnualIncome: annual,
    totalCurrentMonthlyIncome: Math.round(centsOf(annual) / 12) / 100,
    totalMonthlyIncomeAtRetirement: total(later.map(monthly)),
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

/** Of an investment account. Whole words only: "Miranda" saves for something else. */
const isRetirement = ({ qfAccountType, accountName }: Account): boolean =>
  /\b(401|ira|roth|retirement)/i.test(`${qfAccountType} ${accountName}`);

/** The accounts as they are now, and what the member told of them. */
function investments(member: Member, plan: QuillmarkRecord['retirementInfo']): QuillmarkRecord['investmentInfo'] {
  const told: Partial<NonNullable<QuillmarkRecord['investmentInfo']>> | undefined = member.quillmark.investmentInfo;
  const investmentSources = accountsOf(member)
    .filter(({ Key }) => Key === 'bank' || Key === 'inv')
    .map((account): InvestmentSource => {
      const id = accountId(account);
      const kind = account.Key === 'bank' ? 'BANK' : 'INVESTMENT';
      const type = account.Key === 'inv' && isRetirement(account) ? 'RETIREMENT' : kind;
      const monthlyContribution = told?.investmentSources?.find((one) => one.id === id)?.monthlyContribution;
      const { annualReturn } = account.tradeLineUserData.financialAccountUserData ?? {};
      const money = { balance: balance(member, account) / 100, monthlyContribution, annualReturn };
      return { id, name: nameOf(account), type, ...money, financialAccountId: id };
    });
  const sumOf = (type?: string): number =>
    total(investmentSources.filter((one) => !type || one.type === type).map((one) => one.balance));
  return {
    ...told,
    investmentSources,
    totalBankBalance: sumOf('BANK'),
    totalRetirementBalance: sumOf('RETIREMENT'),
    totalInvestmentCurrentBalance: sumOf(),
    totalInvestmentBalanceAtRetirement: Math.round(
      plan ? savedAfter(plan.monthsTillRetirement / 12, investmentSources, plan) : sumOf(),
    ),
  };
}

const assetsOf = (member: Member, wanted: AssetKind): PropertySource[] =>
  member.money.assets
    .filter(({ kind }) => kind === wanted)
    .map((asset) => ({
      id: asset.id,
      name: asset.name,
      type: wanted.toUpperCase(),
      value: valueOf(member, asset) / 100,
      loanIds: asset.loans,
      primaryHome: asset.primaryHome,
      monthlyRentalComp: asset.monthlyRentalComp ?? undefined,
      propertyTaxRate: asset.propertyTaxRate ?? undefined,
      taxFilingStatus: asset.taxFilingStatus ?? undefined,
      annualGrowthRate: asset.annualGrowthRate ?? undefined,
    }));

// Retirement, in today's dollars

type Rates = Pick<NonNullable<QuillmarkRecord['retirementInfo']>, 'annualReturn' | 'inflation'>;

/** What a dollar that is there, and one that is put aside each month, come to. A year's are paid in at its start. */
function grown(years: number, { annualReturn, inflation }: Rates): { growth: number; monthlyGrowth: number } {
  const rate = annualReturn / 100;
  const growth = (1 + rate) ** years;
  const prices = (1 + inflation / 100) ** years;
  const monthly = 12 * (rate ? ((1 + rate) * (growth - 1)) / rate : years);
  return { growth: growth / prices, monthlyGrowth: monthly / prices };
}

/** Each account grows at its own rate. */
const savedAfter = (years: number, sources: readonly InvestmentSource[], { annualReturn, inflation }: Rates): number =>
  sources.reduce((sum, one) => {
    const { growth, monthlyGrowth } = grown(years, { annualReturn: one.annualReturn ?? annualReturn, inflation });
    return sum + one.balance * growth + (one.monthlyContribution ?? 0) * monthlyGrowth;
  }, 0);

function retirement({ quillmark, reopened }: Member, age: number): QuillmarkRecord['retirementInfo'] {
  const told = quillmark.retirementInfo;
  if (!told) return undefined;
  const { annualReturn = 6, inflation = 2.5 }: Partial<typeof told> = told;
  const years = told.retired ? 0 : Math.max(0, told.retirementAge - age);
  return {
    ...told,
    retirementInfoNeeded: !!reopened?.includes('incomeAndAssetsScore'),
    annualReturn,
    inflation,
    monthsTillRetirement: years * 12,
    monthlyGrowth: grown(years, { annualReturn, inflation }).monthlyGrowth,
  };
}

/** Of a working member's income, what is enough without work. */
const enough = 0.8;
/** Of savings, what can be taken each year without using them up too early. */
const taken = 0.04;

function planOf(record: QuillmarkRecord): RetirementPlan | undefined {
  const { age, retirementInfo, incomeInfo, expensesInfo, investmentInfo } = record;
  if (!retirementInfo || !investmentInfo) return undefined;
  const years = retirementInfo.monthsTillRetirement / 12;
  const income = incomeInfo?.totalCurrentMonthlyIncome ?? 0;
  const spent = expensesInfo?.totalExpenses ?? 0;
  return {
    needed: Math.round(retirementInfo.retired ? spent : income * enough || spent),
    fromIncome: Math.round(
      (retirementInfo.retired ? income : (incomeInfo?.totalMonthlyIncomeAtRetirement ?? 0)) + rent(record),
    ),
    fromSavings: Math.round((investmentInfo.totalInvestmentBalanceAtRetirement * taken) / 12),
    savings: Array.from({ length: years + 1 }, (_, year) => ({
      age: age + year,
      balance: Math.round(savedAfter(year, investmentInfo.investmentSources, retirementInfo)),
    })),
  };
}

/** A month's, after property taxes. What is listed as an income already isn't counted twice. */
function rent({ propertyInfo, incomeInfo }: QuillmarkRecord): number {
  const listed = new Set(incomeInfo?.incomeSources.map((one) => one.associatedPropertyName?.toLowerCase()));
  return total(
    (propertyInfo?.propertySources ?? [])
      .filter((one) => one.monthlyRentalComp && !listed.has(one.name.toLowerCase()))
      .map((one) => Math.max(0, (one.monthlyRentalComp ?? 0) - (one.value * (one.propertyTaxRate ?? 0)) / 1200)),
  );
}
