/*
 * Opens, shows, pays and closes a member's credit account. Opening goes through a fixed row of
 * requests that record their progress in `creditBuilder.opening`, and `StorePaymentInfo` finally
 * turns it into `creditBuilder.account`. Changes to scheduled payments, the payer or the autopay
 * settings end with `planAutopay`, which fits the automatic payments to the new situation. Closing
 * moves the account to the front of `creditBuilder.closed` and resets the steps, so that a member
 * can apply again.
 */
import { encipher } from '../../contract/cipher.ts';
import { isDay } from '../../contract/days.ts';
import type { AutopayValues, CreditAccountOpening, CreditAccountPage } from '../../contract/credit-builder.ts';
import { dayFromNow, now } from '../core/clock.ts';
import {
  activityOf,
  findPayment,
  mainPageData,
  owed,
  payable,
  paymentRecord,
  planAutopay,
  statementsOf,
  stateOf,
  upcoming,
} from '../figures/credit-account.ts';
import { showMoney } from '../core/cents.ts';
import { refuse } from '../core/errors.ts';
import { holidays, isBusinessDay } from '../core/holidays.ts';
import { statementPdf } from '../core/pdf.ts';
import { nameOf, ssnOf } from '../people/members.ts';
import { announce } from '../people/texts.ts';
import { on } from '../calls/registry.ts';
import { checkingAccounts } from '../credit/reported-bills.ts';
import { notBegun, startingLimit } from '../seed/credit-builder.ts';
import type { StoredCreditAccount, StoredPayment } from '../records/money-records.ts';
import type { Member } from '../state.ts';
import { closeLoan, openLoans } from '../figures/account.ts';
import { ageOn } from '../figures/household.ts';
import { hasFeature } from '../figures/plan.ts';
import { creditAccountLoan } from '../seed/report.ts';
import { openedEvent } from '../seed/timeline.ts';

/**
 * The days 1 to 28, which exist in every month, February included.
 */
const monthDays = Array.from({ length: 28 }, (_, i) => i + 1);

const openAccount = ({ creditBuilder }: Member): StoredCreditAccount =>
  creditBuilder.account ?? refuse('You don’t have a Quillfin Credit Account.');

// The account and its statements

on('GET creditaccount/main-page', 'viewer', ({ member, visit }): CreditAccountPage => {
  const { account } = member.creditBuilder;
  const closedAccounts = member.creditBuilder.closed.map(({ publicId, openedOn }) => ({
    accountPublicId: publicId,
    openedAt: openedOn,
  }));
  const none = { creditAccountMainPageData: null, creditAccount: null, selectedStatement: null };
  if (!account) return { ...none, latestStatementTransactions: [], statementTransactions: [], closedAccounts };
  // Transactions without a `statementDate` aren't on a statement yet and are returned separately.
  // The others are matched by date with the first three statements, so those of a fourth are left
  // out here.
  const activity = activityOf(account, visit.fieldKey);
  const statements = statementsOf(account, visit.fieldKey);
  return {
    creditAccountMainPageData: mainPageData(account),
    creditAccount: { accountPublicId: encipher(visit.fieldKey, account.publicId) },
    selectedStatement: statements[0] ?? null,
    latestStatementTransactions: activity.filter(({ statementDate }) => !statementDate),
    statementTransactions: statements.slice(0, 3).map((statement) => ({
      statement,
      transactions: activity.filter(({ statementDate }) => statementDate === statement.statementDate),
    })),
    closedAccounts,
  };
});

function anyAccount(member: Member, id: string): StoredCreditAccount {
  // The open account can be null, hence the optional chaining in the search. Closed accounts are
  // included because their statements can still be read.
  const account = [member.creditBuilder.account, ...member.creditBuilder.closed].find(
    (account) => account?.publicId === id,
  );
  return account ?? refuse('This credit account doesn’t exist.');
}

on('GET creditaccount/statements/:id', 'viewer', ({ member, params, visit }) => {
  const account = anyAccount(member, params.id);
  return {
    creditAccountMainPageData: mainPageData(account),
    openedAt: account.openedOn,
    closedAt: account.closedOn,
    statements: statementsOf(account, visit.fieldKey),
    transactions: activityOf(account, visit.fieldKey),
  };
});

on('credit-builder-download-statement', 'viewer', ({ member, visit, data }) => {
  const account = anyAccount(member, data.accountPublicId);
  const statement = statementsOf(account, visit.fieldKey).find(
    (statement) => statement.statementDate === data.statement_date,
  );
  if (!statement) refuse('This statement doesn’t exist.');
  // The PDF gets only the rows of this statement, matched by its date.
  const rows = activityOf(account, visit.fieldKey).filter(
    (transaction) => transaction.statementDate === statement.statementDate,
  );
  return { base64EncodedPdf: statementPdf(nameOf(member), statement, rows) };
});

on('POST creditaccount/CloseAccount', 'owner', ({ member }) => {
  const account = openAccount(member);
  const { creditBuilder } = member;
  // Only a balance above zero stands in the way of closing.
  if (owed(account) > 0) refuse(`You still owe ${showMoney(owed(account))}. Please pay it first.`);
  // Drops payments of today and later. An account closed on 2027-02-20 keeps a payment of
  // 2027-02-19, but not one of the 20th.
  const payments = account.payments.filter(({ day }) => day < dayFromNow(0));
  creditBuilder.closed.unshift({ ...account, payments, closedOn: dayFromNow(0) });
  // Copies `notBegun`, so that the shared starting values aren't handed out themselves. A next
  // account has to go through all steps again.
  Object.assign(creditBuilder, { account: null, opening: { ...notBegun } });
  reportClosing(member);
});

/**
 * Adds a new credit account to the member's credit report, because we report it to the bureau like any other lender.
 */
function reportOpening(member: Member, account: StoredCreditAccount): void {
  const { opened } = member.report.accounts.tradelines;
  // The id combines the member and the account, which keeps a second account of the same member
  // apart from the first.
  const loan = creditAccountLoan(account, `t${member.privateId}-${account.publicId}`);
  opened.revolv = [...(opened.revolv ?? []), loan];
  announce(member, 'newAccounts', openedEvent(loan, account.openedOn));
}

function reportClosing(member: Member): void {
  // Loans of other lenders are in the same list, so only those that carry the flag for our own
  // account are closed.
  for (const loan of openLoans(member)) if (loan.isCreditBuilderReportAccount) closeLoan(member, loan);
}

// Opening an account

const minimumAgeOf = ({ report }: Member): number => (report.userData.addresses[0]?.stateCode === 'PR' ? 21 : 18);

on('GET creditaccount/opening', 'owner', ({ member, visit }): CreditAccountOpening => {
  const { creditBuilder, birthday, phone } = member;
  const ssn = ssnOf(member);
  // Whether payment was set up follows from the account itself and overrides what the steps say.
  // The birthday is stored as eight digits, so 01021990 becomes 01/02/1990, and of the social
  // security number only the last four digits are sent.
  return {
    status: { ...creditBuilder.opening, paymentInfoConfirmed: !!creditBuilder.account },
    payload: {
      name: nameOf(member),
      birthday: birthday.replace(/^(..)(..)(....)$/, '$1/$2/$3'),
      ssn: ssn && `***-**-${ssn.slice(-4)}`,
      phoneNumber: phone.number && encipher(visit.fieldKey, phone.number),
    },
    phoneVerified: phone.verified,
    age: ageOn(now(), birthday),
    minimumAge: minimumAgeOf(member),
    accounts: checkingAccounts(member),
    autopayDays: monthDays,
    hasAccount: !!creditBuilder.account,
  };
});

/** The application for an account. Refuses it if one of these steps hasn't been completed. */
function opening(member: Member, ...done: (keyof typeof notBegun)[]) {
  // The names in `done` are the steps that the calling request builds on. Without any, only the
  // account, the plan and the member's answers so far matter, so the first step can be repeated.
  const { creditBuilder } = member;
  if (creditBuilder.account) refuse('You already have a Quillfin Credit Account.');
  if (!hasFeature(member, 'credit-builder')) refuse('The Quillfin Credit Account comes with Quillfin Premium.');
  // Members who can't have an account are only told so after they have agreed to its terms.
  if (creditBuilder.opening.kycAmlFlagged && done.includes('userAgreedToTerms'))
    refuse('We cannot create an account for you at this time.');
  // A step counts as completed when its field is truthy. That is why the chosen
  // `financialAccountId` can serve as a step next to the yes-or-no fields.
  if (done.some((step) => !creditBuilder.opening[step])) refuse('Please complete the steps before this one.');
  return creditBuilder.opening;
}

function change(member: Member, values: Partial<typeof notBegun>): void {
  // Makes a new object instead of changing the old one, and leaves the steps that aren't in
  // `values` as they are.
  member.creditBuilder.opening = { ...member.creditBuilder.opening, ...values };
}

on('POST creditaccount/ConfirmInfo', 'owner', ({ member }) => {
  opening(member);
  if (!member.phone.verified) refuse('Please verify your phone number first.');
  // 21 if the first address in the report is in Puerto Rico, otherwise 18, also for members
  // without an address.
  const minimumAge = minimumAgeOf(member);
  // An unknown age counts as 0, so these members are refused.
  if ((ageOn(now(), member.birthday) ?? 0) < minimumAge) refuse(`You need to be over ${minimumAge} years old.`);
  change(member, { infoConfirmed: true });
});

on('POST creditaccount/StoreUserAgreement', 'owner', ({ member }) => {
  // Doesn't ask for `userAgreedToTerms`, so a flagged member still gets through here and is only
  // turned away at the next step.
  opening(member, 'infoConfirmed');
  change(member, { userAgreedToTerms: true });
});

on('POST creditaccount/ChooseAccount', 'owner', ({ member, data: { financialAccountId } }) => {
  const { account } = member.creditBuilder;
  // The request has two uses. Before the account exists it is a step of the application, and
  // afterwards it changes the account that pays, for which the steps no longer matter.
  if (!account) opening(member, 'infoConfirmed', 'userAgreedToTerms');
  const payer = checkingAccounts(member).find(({ id }) => id === financialAccountId);
  if (!payer || payer.syncStopped) refuse('Choose a checking account that is synced.');
  if (account) {
    account.payer = financialAccountId;
    // The payer has to be set first, because the plan is made for the account as it is now.
    planAutopay(account);
  } else change(member, { financialAccountId });
});

function autopayDay(day: number | undefined, before: number): number {
  // A missing day keeps the earlier one. Any other value has to be in `monthDays`, so 28 is
  // accepted, while 0, 29 and 1.5 are refused.
  if (day === undefined) return before;
  return monthDays.includes(day) ? day : refuse('Choose a day from the 1st to the 28th.');
}

on('POST creditaccount/StorePaymentInfo', 'owner', ({ member, data }) => {
  // Requires all earlier steps, so the account that pays is known here. The same call refuses a
  // member who already has an account, which keeps a repeated request from replacing it.
  const { financialAccountId } = opening(member, 'infoConfirmed', 'userAgreedToTerms', 'financialAccountId');
  // Members who name no day get the 1st. The day is checked even if autopay stays off.
  const autopay = {
    on: data.autopayOptIn,
    day: autopayDay(data.autopayDay, 1),
    amountType: 'AMOUNT_DUE' as const,
  };
  const account: StoredCreditAccount = {
    publicId: `qca-${now().getTime()}`,
    openedOn: dayFromNow(0),
    closedOn: null,
    limit: startingLimit,
    payer: financialAccountId,
    autopay,
    purchases: [],
    payments: [],
  };
  member.creditBuilder.account = account;
  // Needs the finished account, because the entry in the credit report is derived from it.
  reportOpening(member, account);
});

// Paying

const autopayValues = ({ autopay }: StoredCreditAccount): AutopayValues => ({
  autopayOptIn: autopay.on,
  autopayDay: autopay.day,
  autopayAmountType: autopay.amountType,
  autopayDays: monthDays,
  appClockDate: dayFromNow(0),
});

on('GET creditaccount/payment', 'viewer', ({ member, visit }) => {
  const account = openAccount(member);
  return {
    ...autopayValues(account),
    accountStatus: stateOf(account),
    currentBalanceStr: showMoney(owed(account)),
    currentMinAmountDueStr: mainPageData(account).currentMinAmountDueStr,
    scheduledPayments: upcoming(account).map((payment) => paymentRecord(visit.fieldKey, payment)),
    financialAccountId: account.payer,
    accounts: checkingAccounts(member),
    payDays: Array.from({ length: 31 }, (_, i) => i + 1),
    upcomingHolidayDates: holidays(dayFromNow(0)),
  };
});

/** Refuses payments above the balance. Payments that are already scheduled are subtracted from it. */
function mayPay(account: StoredCreditAccount, cents: number): void {
  // Amounts are whole cents: 1699 is accepted, but 16.99, 0 and negative numbers aren't.
  if (!Number.isInteger(cents) || cents <= 0) refuse('Enter an amount.');
  // With 5000 cents owed and 2000 of them scheduled, 3000 are left. A payment of 3000 passes, and
  // one of 3001 is refused with a message that mentions the scheduled payments.
  const left = payable(account);
  if (cents <= left) return;
  if (left <= 0) refuse('Your whole balance is already paid or scheduled to be paid.');
  // The addition only appears if scheduled payments are what lowers the limit below the balance.
  const scheduled = owed(account) > left ? ', with the payments that are scheduled' : '';
  refuse(`You can pay up to ${showMoney(left)}${scheduled}.`);
}

/** Adapts autopay to a payment that is scheduled now. Refuses it if autopay leaves nothing to pay on that day. */
function schedule(account: StoredCreditAccount, payment: StoredPayment): void {
  // Can change the `cents` of the payment, so the check has to come after it. The payment must
  // already be in `account.payments` and not cancelled, otherwise the plan passes it by.
  planAutopay(account);
  if (!payment.cents) refuse('Autopay pays your whole balance before that day.');
}

on('POST creditaccount/SchedulePayment', 'owner', ({ member, visit, data: { amountCents, payOnDate, requestId } }) => {
  const account = openAccount(member);
  // The stored payer may no longer be among the checking accounts, so it is looked up again for
  // each payment.
  const payer = checkingAccounts(member).find(({ id }) => id === account.payer);
  if (!payer) refuse('Please choose the checking account that pays first.');
  if (payer.syncStopped) refuse('Your checking account is no longer syncing. Please fix that first.');
  // Days are written as year, month and day, so comparing the strings compares the dates. Both
  // today and the 60th day from now are allowed.
  if (!isDay(payOnDate) || payOnDate < dayFromNow(0) || payOnDate > dayFromNow(60))
    refuse('Choose a day within the next 60 days.');
  if (!isBusinessDay(payOnDate)) refuse('Payments are made on business days.');
  mayPay(account, amountCents);
  // The object that goes into the list is also the one that is checked and returned, so the answer
  // has the amount as it is after planning.
  const payment = { id: requestId, day: payOnDate, cents: amountCents };
  account.payments.push(payment);
  schedule(account, payment);
  return { payment: paymentRecord(visit.fieldKey, payment) };
});

on('POST creditaccount/CancelScheduledPayment', 'owner', ({ member, data }) => {
  const [account, payment] = findPayment(member.creditBuilder.account, data.schedPaymentPublicId);
  // Only marks the payment and keeps it in the list, so that `EnableScheduledPayment` can bring it
  // back.
  payment.cancelled = true;
  planAutopay(account);
});

on('POST creditaccount/EnableScheduledPayment', 'owner', ({ member, data }) => {
  const [account, payment] = findPayment(member.creditBuilder.account, data.schedPaymentPublicId);
  if (!account.payer) refuse('Please choose the checking account that pays first.');
  // Only a cancelled payment is held against the balance. One that is still active has already
  // been subtracted from it and would count twice. Automatic payments skip the check, as
  // `planAutopay` sets their amounts.
  if (payment.cancelled && !payment.auto) mayPay(account, payment.cents);
  // Comes before `schedule`, so that the plan counts the payment again.
  delete payment.cancelled;
  schedule(account, payment);
});

on(
  'POST creditaccount/UpdateAutopaySettings',
  'owner',
  ({ member, data: { autopayOptIn, autopayDay: day, autopayAmountType } }) => {
    const account = openAccount(member);
    const { autopay } = account;
    // Settings that the request leaves out keep their value, here and for the type and the day
    // below.
    const on = autopayOptIn ?? autopay.on;
    // Concerns only switching off: an account that is charged off can still change the day or the
    // type, and switch autopay on.
    if (!on && autopay.on && stateOf(account) === 'CHARGED_OFF') refuse('Autopay stays on until the balance is paid.');
    const amountType = autopayAmountType ?? autopay.amountType;
    // `autopayDay` refuses a wrong day before anything is assigned, so the old settings then stay
    // in place.
    account.autopay = { on, day: autopayDay(day, autopay.day), amountType };
    planAutopay(account);
  },
);
