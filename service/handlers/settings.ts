/*
 * Answers calls that read and save a member's details, set the opt-out and list reported
 * addresses. Reading and saving share one view of the member, so a save returns the details as
 * they stand afterwards. Names and income are held apart from the other fields and laid over them
 * in that view.
 */
import type { PrivateInfo } from '../../contract/settings.ts';
import { answered } from '../people/notices.ts';
import { reportedAddresses } from '../people/plan-features.ts';
import { incomeOf, setIncome } from '../figures/household.ts';
import { on } from '../calls/registry.ts';
import type { Member } from '../state.ts';

const privateInfo = (member: Member): PrivateInfo => ({
  ...member.privateInfo,
  firstname: member.firstName,
  lastname: member.lastName,
  income: incomeOf(member),
});

/** Saves changes. Fields that aren't in the request stay as they are. */
function update(member: Member, { firstname, lastname, income, ...changes }: Partial<PrivateInfo>): PrivateInfo {
  Object.assign(member.privateInfo, changes);
  // Any value but undefined is passed on, yet only a number, 0 included, counts as an answer.
  if (income !== undefined) setIncome(member, income);
  if (typeof income === 'number') answered(member, 'income');
  // Names change only as a pair of non-empty texts, and not while signon.full is set; otherwise
  // the reply shows the old ones.
  if (!member.signon.full && firstname && lastname) Object.assign(member, { firstName: firstname, lastName: lastname });
  return privateInfo(member);
}

for (const name of ['settings/GetPrivateInfo', 'GET settings/GetPrivateInfo'] as const)
  on(name, 'owner', ({ member }) => privateInfo(member));
for (const name of ['settings/UpdatePrivateInfo', 'POST settings/UpdatePrivateInfo'] as const)
  on(name, 'owner', ({ member, data }) => update(member, data));

on('settings/UpdateOptOut', 'owner', ({ member, data }) => {
  member.optOut = data.optOut;
});

// If no lender has reported anything, the address is only the one that the member entered.
on('report/GetCustomerCreditReportAddresses', 'owner', ({ member }) => ({
  addresses: member.report.userData.names.length ? reportedAddresses(member) : [],
}));
