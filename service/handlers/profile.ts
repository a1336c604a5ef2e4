/*
 * Puts together the profile that the app loads, and stores answers about expenses, rent and home.
 * The figures come from the member whose profile is viewed, while self is the person signed in,
 * and the two differ for guests. Answering a question also closes the notice that asked it.
 */
import { encipher } from '../../contract/cipher.ts';
import { now } from '../core/clock.ts';
import { scoreOf } from '../figures/credit.ts';
import {
  ageOn,
  expensesOf,
  hadAccident,
  incomeOf,
  ownsHome,
  rentOf,
  setExpenses,
  setOwnsHome,
} from '../figures/household.ts';
import { planOf } from '../figures/plan.ts';
import { refuse } from '../core/errors.ts';
import { emailsOf, statusOf } from '../people/members.ts';
import { noticeOf, answered } from '../people/notices.ts';
import { daysLeft, isWaitReason } from '../people/waiting.ts';
import { isOptedOut } from '../people/phones.ts';
import { on } from '../calls/registry.ts';
import { simulationsLeft } from '../credit/simulate.ts';

on('get-profile', 'viewer', ({ member, self, visit }) => {
  const { score, word } = scoreOf(member);
  const { signon, email, firstName, lastName, phone, birthday } = member;
  // A missing phone number is passed on as it is and not enciphered. The days to wait are 0 unless
  // the registration status is one of the reasons for waiting. Simulations are counted for the
  // person signed in, so a guest uses up their own.
  return {
    id: signon.id,
    firstName,
    lastName,
    email,
    emails: emailsOf(member),
    // Guests don't see the owner's phone number.
    phoneNumber: self === member ? phone.number && encipher(visit.fieldKey, phone.number) : '',
    phoneNumberVerified: phone.verified,
    invalidPhoneNumber: phone.invalid === true,
    smsOptedOut: isOptedOut(phone.number),
    age: ageOn(now(), birthday),
    hasSecurityCenter: signon.full,
    registrationStatus: statusOf(member),
    daysToWait: isWaitReason(member.registrationStatus) ? daysLeft(member, member.registrationStatus) : 0,
    creditStanding: word,
    vantageScore: score,
    notice: noticeOf(member),
    income: incomeOf(member),
    monthlyExpenses: expensesOf(member).amount,
    monthlyRent: rentOf(member),
    ownHome: ownsHome(member),
    hadAccident: hadAccident(member),
    simulationAvailable: signon.full && simulationsLeft(self) > 0,
    userPlan: planOf(member),
    timelineOverlayFlag: member.timelineOverlayFlag,
    timelineCreditScoreFlag: member.timelineCreditScoreFlag,
  };
});

/**
 * The highest amount accepted for monthly expenses or rent, in dollars.
 */
const most = 5_000_000;

on('update-income-with-expenses', 'editor', ({ member, data: { MonthlyExpenses, OwnHome, MonthlyRent } }) => {
  // A missing rent is checked as 0 and passes. Missing expenses fail the comparison and are
  // refused.
  if ([MonthlyExpenses, MonthlyRent ?? 0].some((dollars) => !(dollars >= 0 && dollars <= most)))
    refuse('Enter amounts from $0 to $5,000,000.');
  // Home and rent are only touched if they were sent, so leaving them out keeps the earlier
  // answers.
  setExpenses(member, MonthlyExpenses);
  if (OwnHome !== undefined) setOwnsHome(member, OwnHome);
  if (MonthlyRent !== undefined) member.monthlyRent = MonthlyRent;
  // Comes last, so the notice stays open if the amounts were refused.
  answered(member, 'expenses');
});

on('see-insurance-score', 'self', ({ self }) => void answered(self, 'car-insurance'));

// Confirming closes the same notice as new amounts do, without changing any.
on('confirm-income-time', 'editor', ({ member }) => void answered(member, 'expenses'));
