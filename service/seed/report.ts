import type { CreditScoreValues } from '../../contract/dashboard.ts';
import type { LoanGroup, ReportAddress } from '../../contract/report.ts';
import { monthsBetween, shiftMonths } from '../../contract/days.ts';
import { dayFromNow, monthFromNow, showDay } from '../core/clock.ts';
import { seedCreditBuilder } from './credit-builder.ts';
import { showMoney } from '../core/cents.ts';
import { type MonitoredItem, seedFindings } from './identity.ts';
import { institutions, slugOf } from './institutions.ts';
import type { AccountSeed } from './people.ts';
import { seedEvents, type TimelineSeed } from './timeline.ts';
import type { Account, StoredCreditAccount, Report } from '../records/money-records.ts';

interface ReportedScore {
  day: string;
  score: number;
  /** Before it was rounded, if that is known. */
  exact?: number;
  /** The points for what the report contained. It may have been corrected since. */
  worth?: number;
}

export interface ReportSeed extends TimelineSeed {
  report: Report;
  /** One for each report, the newest first. */
  scores: ReportedScore[];
  /** The days on which the report was mailed to the member. */
  mailed: string[];
  /** The days of the simulated scores. */
  simulations: string[];
  /** Whether lenders can see the report. */
  lock: CreditScoreValues['lock'];
  /** When the report will be locked again, in milliseconds. */
  locksAt: number | null;
}

/** A loan in the form of this file: amounts in cents, ages in months. */
interface Loan {
  group: LoanGroup;
  name: string;
  type: string;
  balance: number;
  payment?: number;
  limit?: number;
  pastDue?: number;
  opened: number;
  closed?: number;
  term?: number;
  /** One character for each month, the newest first. */
  history?: string;
  linked?: boolean;
  /** The member says that they pay the card in full. */
  payInFull?: boolean;
  more?: Partial<Account>;
}

/** Our own credit account, which we report as other lenders do theirs. Its figures follow from the account. */
const ownCredit: Loan = {
  group: 'revolv',
  name: 'Quillfin Credit Account',
  type: 'Credit Builder',
  balance: 0,
  payment: 2_500,
  opened: 0,
  more: { isCreditBuilderReportAccount: true },
};

/** Together the open ones make $162,480. */
const loans: Loan[] = [
  {
    group: 'credit-card',
    name: 'Harbor Rewards Card',
    type: 'Credit Card',
    balance: 111_840,
    payment: 8_500,
    limit: 600_000,
    opened: 62,
    linked: true,
    payInFull: true,
  },
  {
    group: 'credit-card',
    name: 'Northstar Cash Card',
    type: 'Credit Card',
    balance: 64_215,
    payment: 3_500,
    limit: 350_000,
    opened: 27,
    linked: true,
  },
  ownCredit,
  {
    group: 'home',
    name: 'Beacon Home Lending',
    type: 'Home Loan',
    balance: 13_190_045,
    payment: 98_000,
    limit: 16_500_000,
    opened: 74,
    term: 360,
    linked: true,
  },
  {
    group: 'auto',
    name: 'Northway Auto Finance',
    type: 'Car Loan',
    balance: 1_142_000,
    payment: 31_200,
    limit: 2_150_000,
    opened: 31,
    term: 72,
    linked: true,
  },
  {
    group: 'student',
    name: 'Meridian Student Loans',
    type: 'Student Loan',
    balance: 1_486_301,
    payment: 18_400,
    limit: 2_400_000,
    opened: 110,
    term: 180,
    linked: true,
  },
  {
    group: 'install',
    name: 'Summit Personal Loan',
    type: 'Installment Loan',
    balance: 231_000,
    payment: 12_600,
    limit: 500_000,
    pastDue: 12_600,
    opened: 22,
    term: 48,
    history: '11CCCCCC1CCCCCCCCCCCCC',
  },
  {
    group: 'collections',
    name: 'Ridgeline Recovery',
    type: 'Collections',
    balance: 18_400,
    pastDue: 18_400,
    opened: 14,
    history: 'UUUUUUUUUUUUUU',
    more: {
      originalCreditor: 'Clearline Mobile',
      collectionCreditType: 'Utility',
      payStatus: 'Collection',
      cardLinkName: 'Ridgeline Recovery',
    },
  },
  {
    group: 'credit-card',
    name: 'Orchard Store Card',
    type: 'Credit Card',
    balance: 0,
    limit: 120_000,
    opened: 96,
    closed: 18,
  },
  {
    group: 'auto',
    name: 'Calloway Motor Credit',
    type: 'Car Loan',
    balance: 0,
    limit: 1_480_000,
    opened: 118,
    closed: 46,
    term: 72,
  },
  {
    group: 'collections',
    name: 'Pinecrest Collections',
    type: 'Collections',
    balance: 0,
    opened: 60,
    closed: 38,
    more: { originalCreditor: 'Lakeline Power', collectionCreditType: 'Utility', payStatus: 'Paid collection' },
  },
];

/** What the lenders of the open loans last reported, in cents. */
export const reportedBalances: Readonly<Record<string, number>> = Object.fromEntries(
  loans.filter(({ closed }) => closed === undefined).map(({ name, balance }) => [name, balance]),
);

const loanId = (owner: string, place: number): string => `t${owner}-${place + 1}`;
const linkId = (loan: string): string => `b${loan.slice(1)}`;

/** The ids that the linked loans have at their banks, by name. */
export const linkedLoans = (owner: string): Record<string, string> =>
  Object.fromEntries(
    loans.flatMap(({ name, linked }, place) => (linked ? [[name, linkId(loanId(owner, place))]] : [])),
  );

export const creditAccountLoan = ({ openedOn, limit }: StoredCreditAccount, id: string): Account => ({
  ...tradeline({ ...ownCredit, limit, opened: monthsBetween(openedOn, dayFromNow(0)) }, id),
  dateOpened: showDay(openedOn),
});

/** The loans as the bureau reports them, without a bank's link or anything that the member has said about them. */
export function unlinkLoans({ accounts }: Report): void {
  for (const loan of Object.values(accounts.tradelines.opened).flat()) {
    delete loan.budgetingId;
    loan.tradeLineUserData = { tradeLineLogicalId: loan.tradeLineLogicalId };
  }
}

const address = (houseNumber: string, streetName: string, streetType: string, postalCode: string): ReportAddress => ({
  houseNumber,
  direction: '',
  streetName,
  streetType,
  unit: '',
  city: 'Albany',
  stateCode: 'NY',
  postalCode,
});

/** Light members, and people who haven't entered their address yet. */
const before_address = ['', 'emailverify', 'security-check', 'name', 'address'];

export function seedReport(person: AccountSeed, monitored: MonitoredItem[] = []): ReportSeed {
  const { privateId, firstName, lastName, signon, registrationStatus } = person;
  const { account: own } = seedCreditBuilder(person).creditBuilder;
  const records = (signon.full ? loans : []).flatMap((loan, place) => {
    const id = loanId(privateId, place);
    if (loan !== ownCredit) return tradeline(loan, id);
    return own ? creditAccountLoan(own, id) : [];
  });
  const grouped = (closed: boolean) =>
    Object.groupBy(
      records.filter(({ dateClosed }) => Boolean(dateClosed) === closed),
      ({ Key }) => Key as LoanGroup,
    );
  const events = signon.full ? seedEvents(records, seedFindings(monitored)) : [];
  return {
    events,
    timelineOverlayFlag: false,
    timelineCreditScoreFlag: '',
    scores: signon.full ? scores(742) : [],
    mailed: [],
    simulations: [],
    lock: 'locked',
    locksAt: null,
    report: {
      accounts: { tradelines: { opened: grouped(false), closed: grouped(true) }, other: {} },
      userData: {
        firstName,
        lastName,
        reportStatus: signon.full ? 'OK' : 'NO_REPORT',
        reportDate: dayFromNow(0),
        names: [{ firstName, middleName: firstName === 'Maya' ? 'Elena' : '', lastName }],
        addresses: before_address.includes(registrationStatus)
          ? []
          : [address('418', 'Juniper', 'St', '12208'), address('27', 'Harbor View', 'Rd', '12202')],
        employers: [
          { name: 'Fieldstone Studio', dateUpdated: monthFromNow(-2) },
          { name: 'Albany Design Works', dateUpdated: monthFromNow(-41) },
        ],
      },
      inquiries: !signon.full
        ? []
        : [
            inquiry('i1', 'Northway Auto Finance', -2, 'Auto'),
            inquiry('i2', 'Harbor Bank', -190, 'Bank'),
            inquiry('i3', 'Clearline Mobile', -470, 'Utility'),
          ],
      publicRecords: !signon.full
        ? []
        : [
            {
              id: 'p1',
              type: 'CIVIL_JUDGMENT',
              classification: 'Civil judgment, satisfied',
              courtName: 'Albany City Court',
              dateFiledDisplay: showDay(monthFromNow(-58)),
              contactDetails: ['Albany City Court', '24 Eagle St', 'Albany, NY 12207'],
            },
          ],
      consumerStatement: { message: [] },
    },
  };
}

/** The days of the reports, the newest first: today's, and one at the beginning of each month before. */
export const reportDays = (count: number): string[] =>
  Array.from({ length: count }, (_, ago) => (ago ? monthFromNow(-ago) : dayFromNow(0)));

/** The score in each of the last twelve months, the newest first. */
function scores(newest: number): ReportSeed['scores'] {
  const less = [0, 12, 15, 9, 21, 28, 26, 34, 41, 38, 47, 55];
  return reportDays(less.length).map((day, i) => ({ day, score: newest - (less[i] ?? 0) }));
}

const inquiry = (id: string, name: string, days: number, type: string) => ({
  id,
  name,
  date: dayFromNow(days),
  removedBy: shiftMonths(dayFromNow(days), 24),
  type,
  subscriberCode: id.toUpperCase(),
  ...creditorOf(name),
  inquiryContactDetails: [name, '100 Commerce Way', 'Wilmington, DE 19801'],
});

/** The company behind an entry of the report. Ratings go to its profile, if it has one. */
function creditorOf(
  name: string,
): Pick<Account, 'creditorSubInfoUUID' | 'creditorSubInfoName' | 'creditorSubInfoLink'> {
  const company = institutions.find((institution) => institution.name.split(' ')[0] === name.split(' ')[0]);
  return {
    creditorSubInfoUUID: company ? String(company.id) : name.toLowerCase().replaceAll(' ', '-'),
    creditorSubInfoName: company?.name ?? name,
    ...(company && { creditorSubInfoLink: `profile/${slugOf(company)}` }),
  };
}

/** Reports only go back this far. */
const mostMonths = 84;

type PayStatus = 'payStatus' | 'payStatusHistory' | 'latePaymentStatus' | 'latePaymentCount' | 'sumOfLatePayments';

/** What follows from the payment history, which has one character for each month. */
export function statusOf(history: string): Pick<Account, PayStatus> {
  const payStatusHistory = history.slice(0, mostMonths);
  const late = payStatusHistory.match(/[1-6]/g) ?? [];
  const [newest] = /^[1-6]/.exec(payStatusHistory) ?? [];
  return {
    payStatus: newest ? `Late ${Number(newest) * 30} Days` : 'On-Time',
    payStatusHistory,
    latePaymentStatus: Boolean(newest),
    latePaymentCount: late.length,
    sumOfLatePayments: late.length,
  };
}

function tradeline(loan: Loan, id: string): Account {
  const reported = loan.opened - (loan.closed ?? 0);
  const closed = loan.closed === undefined ? '' : monthFromNow(-loan.closed);
  return {
    tradeLineLogicalId: id,
    Key: loan.group,
    subscriberCode: `S${id.replace(/\D/g, '')}`,
    accountName: loan.name,
    accountNumber: `****${String(4021 + loan.opened * 37).slice(-4)}`,
    qfLoanType: loan.type,
    qfAccountType: loan.type,
    // Debt collectors and our own account have no rating.
    ...(loan.group !== 'collections' &&
      !loan.more?.isCreditBuilderReportAccount && {
        ...creditorOf(loan.name),
      }),
    creditorSubInfo: [loan.name, 'PO Box 4400', 'Wilmington, DE 19850'],
    amountPastDue: (loan.pastDue ?? 0) / 100,
    creditLimit: loan.limit ? showMoney(loan.limit) : '',
    monthlyPayment: loan.payment ? showMoney(loan.payment) : '',
    termMonths: loan.term ?? 0,
    dateOpened: showDay(monthFromNow(-loan.opened)),
    dateClosed: closed && showDay(closed),
    dateClosedFull: closed && showDay(closed),
    openClosedSymbol: closed ? 'C' : 'O',
    consolidatedAccountRemarks: [],
    responsibility: loan.group === 'home' ? 'Joint' : 'Individual',
    ...(loan.linked && { budgetingId: linkId(id) }),
    payStatusStartDate: closed || monthFromNow(-1),
    ...statusOf(loan.history ?? 'C'.repeat(Math.min(reported, mostMonths))),
    tradeLineUserData: { tradeLineLogicalId: id, ...(loan.payInFull && { payInFull: true }) },
    ...loan.more,
  };
}
