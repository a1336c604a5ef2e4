import { encipher } from '../../contract/cipher.ts';
import { now } from '../core/clock.ts';
import { refuse } from '../core/errors.ts';
import { ageOn, emailsOf } from '../people/members.ts';
import { noticeOf, upToDate } from '../people/notices.ts';
import { isOptedOut } from '../core/phones.ts';
import { on } from '../core/registry.ts';
import { simulationsLeft } from '../credit/simulate.ts';

on('get-profile', ({ member, visit }) => {
  const { signon, email, firstName, lastName, registrationStatus, phone, birthday } = member;
  return {
    id: signon.id,
    firstName,
    lastName,
    email,
    emails: emailsOf(member),
    phoneNumber: phone.number && encipher(visit.fieldKey, phone.number),
    phoneNumberVerified: phone.verified,
    invalidPhoneNumber: phone.invalid === true,
    smsOptedOut: isOptedOut(phone.number),
    age: ageOn(now(), birthday),
    hasSecurityCenter: signon.full,
    registrationStatus,
    creditStanding: signon.standing,
    vantageScore: signon.score,
    notice: noticeOf(member),
    income: member.privateInfo.income,
    monthlyExpenses: member.quillmark.expensesInfo?.monthlyHouseholdExpenses ?? null,
    monthlyRent: member.monthlyRent ?? null,
    ownHome: member.quillmark.ownHome,
    simulationAvailable: signon.full && simulationsLeft(member) > 0,
    userPlan: signon.userPlan,
    timelineOverlayFlag: member.timelineOverlayFlag,
    timelineCreditScoreFlag: member.timelineCreditScoreFlag,
  };
});

const most = 5_000_000;

on(
  'update-income-with-expenses',
  ({ member, data: { AnnualIncome, MonthlyExpenses, OwnHome, MonthlyRent } }) => {
    if ([AnnualIncome, MonthlyExpenses, MonthlyRent ?? 0].some((dollars) => !(dollars >= 0 && dollars <= most)))
      refuse('Enter amounts from $0 to $5,000,000.');
    const { quillmark, privateInfo } = member;
    privateInfo.income = AnnualIncome || privateInfo.income;
    quillmark.expensesInfo = {
      totalExpenses: MonthlyExpenses,
      autoDeterminedMonthlyExpenses: null,
      ...quillmark.expensesInfo,
      monthlyHouseholdExpenses: MonthlyExpenses,
    };
    quillmark.ownHome = OwnHome;
    member.monthlyRent = OwnHome ? null : MonthlyRent;
    upToDate(member, 'expenses');
    return {};
  },
  { edits: true },
);

on(
  'confirm-income-time',
  ({ member }) => {
    upToDate(member, 'expenses');
    return {};
  },
  { edits: true },
);
