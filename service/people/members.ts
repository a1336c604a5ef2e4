import type { EmailRecord } from '../../contract/settings.ts';
import type { StoredShare } from '../seed/people.ts';
import { dayFromNow } from '../core/clock.ts';
import { unlocked } from '../core/vault.ts';
import { openLoans } from '../figures/account.ts';
import { reportBalance } from '../figures/balance-changes.ts';
import { setOwnsHome } from '../figures/household.ts';
import { type Member, state } from '../state.ts';
import { reportedBalances, seedReport, unlinkLoans } from '../seed/report.ts';
import { daysLeft, isUnmatched, isWaitReason } from './waiting.ts';

export const ssnOf = ({ ssn }: Member): string => ssn && unlocked(ssn);

export const nameOf = ({ firstName, lastName }: Member): string => `${firstName} ${lastName}`.trim();

/** What guests call the owner of an account. The quick signup doesn't ask for a name. */
export const ownerName = (owner: Member): string => nameOf(owner) || owner.email;

function emailId(address: string): string {
  if (!state.addresses.includes(address)) state.addresses.push(address);
  return String(11 + state.addresses.indexOf(address));
}

export const emailsOf = ({ email, unconfirmed, bounced, moreEmails, registrationStatus }: Member): EmailRecord[] =>
  [{ value: email, confirmed: !unconfirmed && registrationStatus !== 'emailverify' }, ...moreEmails].map((address) => {
    const invalidEmail = bounced?.includes(address.value) ?? false;
    return {
      ...address,
      id: emailId(address.value),
      primary: address.value === email,
      invalidEmail,
      editable: !address.confirmed || invalidEmail,
    };
  });

/** The member to whom an email address belongs, because they have confirmed it. Anybody can enter it. */
export const ownerOfEmail = (typed: string): Member | undefined => {
  const address = typed.trim().toLowerCase();
  return state.members.find((member) =>
    emailsOf(member).some(({ value, confirmed }) => value === address && confirmed),
  );
};

/**
 * Whether somebody else uses this address. A sign-up that was only begun doesn't count: it may be the same person's, and
 * ends once the address is confirmed for another account.
 */
export function isTaken(address: string, self: Member): boolean {
  const owner = ownerOfEmail(address);
  return owner !== undefined && owner !== self && owner.signon.enhanced;
}

/**
 * Everybody who can sign in with this email address: whoever has confirmed it comes first, then all whose primary
 * address it is. A sign-up that was only begun can't go on once somebody else has confirmed its address.
 */
export function membersByEmail(typed: string): Member[] {
  const address = typed.trim().toLowerCase();
  const owner = ownerOfEmail(address);
  const others = state.members.filter((member) => member !== owner && member.email === address);
  return owner ? [owner, ...others.filter(({ signon }) => signon.enhanced)] : others;
}

/** Our messages reach this address or number again, because somebody has just used a code or a link from one. */
export function noteArrival(to: string): void {
  for (const member of state.members) {
    member.bounced = member.bounced?.filter((address) => address !== to);
    if (member.phone.number === to) delete member.phone.invalid;
  }
}

/** The member has proved that the address is theirs. Sign-ups that were only begun with it lose it. */
export function confirmEmail(member: Member, address: string): void {
  noteArrival(address);
  for (const other of state.members)
    if (other !== member && other.email === address && !other.signon.enhanced) other.unconfirmed = true;
  if (member.email === address) delete member.unconfirmed;
  for (const email of member.moreEmails.filter(({ value }) => value === address)) email.confirmed = true;
  // Addresses that our emails come back from are only kept until another one is confirmed.
  member.moreEmails = member.moreEmails.filter(({ value }) => !member.bounced?.includes(value));
}

/** The accepted share that gives `self` access to another member's account. */
export const shareWith = ({ authorized }: Member, self: Member): StoredShare | undefined =>
  authorized.find(({ guest, status }) => status === 'ACCEPTED' && guest === self.privateId);

/** An invitation belongs to the address that it was sent to, access belongs to the member who accepted it. */
const isFor = ({ email, status, guest }: StoredShare, self: Member): boolean =>
  status === 'ACCEPTED'
    ? guest === self.privateId
    : emailsOf(self).some(({ value, confirmed }) => confirmed && value === email);

/** The accounts that others share with the member, or have invited them to. */
export const sharedWith = (self: Member): { owner: Member; share: StoredShare }[] =>
  state.members.flatMap((owner) =>
    owner.authorized.filter((share) => isFor(share, self)).map((share) => ({ owner, share })),
  );

/** The member on the other side of the share, if there is one: whoever uses the account, or is invited to it. */
export const guestOf = (share: StoredShare): Member | undefined => state.members.find((member) => isFor(share, member));

/**
 * Completes the sign-up: the member gets their first credit report, with its loans. What they have already entered
 * stays. With a thin file, the bureau knows too little about them: the report is empty, and there is no score.
 */
export function complete(member: Member, { has_thin_file = false } = {}): void {
  member.registrationStatus = 'correct';
  Object.assign(member.signon, { full: true, enhanced: true });
  const { report, scores } = seedReport(member);
  const { accounts, userData } = member.report;
  report.accounts.other = accounts.other;
  report.userData.addresses = userData.addresses;
  unlinkLoans(report);
  if (has_thin_file) {
    report.accounts.tradelines = { opened: {}, closed: {} };
    Object.assign(report, { inquiries: [], publicRecords: [] });
    Object.assign(report.userData, { names: [], employers: [] });
  }
  // The report stays open to lenders until the member locks it. Buying Premium doesn't do that for them.
  Object.assign(member, {
    report,
    scores: has_thin_file ? [] : scores.slice(0, 1),
    lock: 'unlocked',
  });
  for (const loan of openLoans(member)) reportBalance(member, loan, reportedBalances[loan.accountName] ?? 0);
  if (openLoans(member).some(({ Key }) => Key === 'home')) setOwnsHome(member, true);
}

/** The day of the first report. Nothing has happened before it. */
export const memberSince = ({ scores }: Member): string => scores.at(-1)?.day ?? dayFromNow(0);

/**
 * `registrationStatus` as it is today. People who had to wait for the credit bureau go on at the SSN, or can correct all
 * details by which it looked for them.
 */
export function statusOf(member: Member): string {
  const { registrationStatus: status } = member;
  if (!isWaitReason(status) || daysLeft(member, status)) return status;
  return isUnmatched(status) ? 'revalidate' : 'ssn';
}

/** How far the sign-up has got. Light accounts have no state, and begin with the name. */
export const stepOf = (member: Member): string => statusOf(member) || 'name';

/**
 * The sign-up screen on which a member who signs in has to continue. It is undefined once sign-up is finished, and for
 * members who can already use what works without a credit report: they ask the bureau when they like.
 */
export function unfinishedAt(member: Member): string | undefined {
  const status = statusOf(member);
  const { full, enhanced } = member.signon;
  if (full || ['', 'correct', 'no_vantage_score'].includes(status)) return undefined;
  if (status === 'duplicate') return 'notice::too_many_authentication_tries';
  if (isWaitReason(status) || status === 'ofac') return `notice::${status}`;
  return enhanced ? undefined : status;
}
