/*
 * Builds the record that a member's score rests on, from their answers and from what is known of
 * their accounts. scoreRecord fills in the sums for income and retirement itself and leaves
 * spending, investments and property to a helper each. The growth factor that it works out goes
 * into investments, which projects the balance to retirement. Amounts are added in cents and leave
 * here in dollars, and the member's stored record isn't changed.
 */
import type { InvestmentSource, PropertySource, QuillmarkRecord } from '../contract/quillmark.ts';
import { monthFromNow } from './clock.ts';
import { accountId, accountsOf, balance, centsOf, spending } from './derive.ts';
import type { Member } from './state.ts';

/**
 * Adding in cents and dividing once at the end keeps float errors out: 0.1 and 0.2 give 0.3, not
 * 0.30000000000000004. An empty list gives 0.
 */
const total = (amounts: number[]): number => amounts.reduce((sum, one) => sum + centsOf(one), 0) / 100;

/** What the member told, with all that is known of their money put in and added up. */
export function scoreRecord(member: Member): QuillmarkRecord {
  const { quillmark: record } = member;
  if (!member.signon.full) return record;

  const { incomeInfo, retirementInfo } = record;
  const income = total((incomeInfo?.incomeSources ?? []).map(({ annualIncome }) => annualIncome));
  // Never below 0: at 40 with retirement at 65 it is 25, at 70 it is 0. Without a retirement age
  // it is 0 too, and growth is then 1.
  const years = Math.max(0, (retirementInfo?.retirementAge ?? record.age) - record.age);
  // In today's dollars.
  const growth = (1 + ((retirementInfo?.annualReturn ?? 0) - (retirementInfo?.inflation ?? 0)) / 100) ** years;
  return {
    ...record,
    income,
    ...(incomeInfo && {
      incomeInfo: {
        ...incomeInfo,
        totalCurrentAnnualIncome: income,
        totalCurrentMonthlyIncome: Math.round(centsOf(income) / 12) / 100,
      },
    }),
    expensesInfo: expenses(member),
    investmentInfo: investments(member, growth),
    propertyInfo: { ...record.propertyInfo, propertySources: properties(member) },
    ...(retirementInfo && { retirementInfo: { ...retirementInfo, monthsTillRetirement: years * 12 } }),
  };
}

/** Last month's spending, unless the member gave another figure. */
function expenses(member: Member): QuillmarkRecord['expensesInfo'] {
  const from = monthFromNow(-1);
  const found = spending(member, { from, to: `${from.slice(0, 7)}-31` }) / 100;
  const told = member.quillmark.expensesInfo;
  const monthly = told?.monthlyHouseholdExpenses ?? found;
  // A stored expensesInfoNeeded wins, because told is spread after it. The three figures below
  // come later still, and replace stored ones.
  return {
    expensesInfoNeeded: !monthly,
    ...told,
    autoDeterminedMonthlyExpenses: found,
    monthlyHouseholdExpenses: monthly,
    totalExpenses: monthly,
  };
}

/** The linked accounts as they are now, and what the member added by hand. */
function investments(member: Member, growth: number): QuillmarkRecord['investmentInfo'] {
  const linked = accountsOf(member)
    .filter(({ Key }) => Key === 'bank' || Key === 'inv')
    .map((account): InvestmentSource => {
      const id = accountId(account);
      const kind = account.Key === 'bank' ? 'BANK' : 'INVESTMENT';
      // Retirement goes before the kind of account: a bank account named "Roth IRA" counts as
      // RETIREMENT, and not in totalBankBalance.
      const type = /401|ira|retire/i.test(account.qfAccountType + account.accountName) ? 'RETIREMENT' : kind;
      return { id, name: account.accountName, type, balance: balance(member, account) / 100, financialAccountId: id };
    });
  const told = member.quillmark.investmentInfo?.investmentSources ?? [];
  // A told source with a financialAccountId stands for a linked account, which would otherwise
  // count twice.
  const investmentSources = [...linked, ...told.filter((one) => !one.financialAccountId)];
  const sumOf = (type?: string): number =>
    total(investmentSources.filter((one) => !type || one.type === type).map((one) => one.balance));
  return {
    investmentSources,
    totalBankBalance: sumOf('BANK'),
    totalRetirementBalance: sumOf('RETIREMENT'),
    totalInvestmentCurrentBalance: sumOf(),
    totalInvestmentBalanceAtRetirement: Math.round(sumOf() * growth),
  };
}

const properties = ({ money }: Member): PropertySource[] =>
  money.assets
    .filter(({ kind }) => kind === 'property')
    .map(({ id, name, cents, loans }) => ({ id, name, type: 'PROPERTY', value: cents / 100, loanIds: loans }));
