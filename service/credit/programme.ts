import { randomUUID } from 'node:crypto';
import type { SavingsMail } from '../../contract/notifications.ts';
import type { AlertStatus, ImprovementAlertRecord, ImprovementType } from '../../contract/programme.ts';
import { dayFromNow, now } from '../core/clock.ts';
import { mailPrivately } from '../people/mails.ts';
import type { Member } from '../state.ts';
import { improvementAlerts } from './improvements.ts';
import { savingsAlerts } from './savings.ts';

/**
 * Saves the member's answer to an alert. A postponed alert comes back after 30 days. A `card` that the member has
 * applied for isn't offered again, unless they take back the answer.
 */
export function say(
  { programme }: Member,
  uuid: string,
  status: AlertStatus,
  { postponed = false, least, card }: { postponed?: boolean; least?: number; card?: string } = {},
): void {
  const before = programme.said[uuid]?.card;
  if (status === 'ACTIVE' && before) programme.disliked = programme.disliked.filter((id) => id !== before);
  if (card) programme.disliked.push(card);
  // Once it comes back, it is new again.
  if (postponed || least) programme.mailed = programme.mailed.filter((id) => id !== uuid);
  programme.said[uuid] = { status, at: now().getTime(), least, card, ...(postponed && { until: dayFromNow(30) }) };
}

/** The choice of emails that a way to save money belongs to. The sample has none for home loans. */
const mailAbout = (type: ImprovementType): SavingsMail =>
  type === 'carLoanRefinance'
    ? 'sendCarLoanSavingsEmail'
    : /creditCard/i.test(type)
      ? 'sendCreditCardSavingsEmail'
      : 'sendOtherSavingsEmail';

/** Mails the ways to save money that the member wants to hear of and that weren't mailed before. */
export function mailSavings(member: Member): void {
  const { notifications, programme, unconfirmed } = member;
  if (unconfirmed) return;
  const found = savingsAlerts(member).filter(
    ({ uuid, alertType, alertStatus }) =>
      alertStatus === 'ACTIVE' && notifications[mailAbout(alertType)] && !programme.mailed.includes(uuid),
  );
  if (!found.length) return;
  programme.mailed.push(...found.map(({ uuid }) => uuid));
  mailPrivately(member, `You could save money. ${found.map(({ alertTitle }) => `${alertTitle}.`).join(' ')}`, '/tasks');
}

const tasksOf = (member: Member): ImprovementAlertRecord[] => [...improvementAlerts(member), ...savingsAlerts(member)];

const find = (member: Member, uuid: string): ImprovementAlertRecord | undefined =>
  tasksOf(member).find((alert) => alert.uuid === uuid);

export const has = (member: Member, uuid: string): boolean =>
  uuid in member.programme.said || find(member, uuid) !== undefined;

/** The id of the first card that an alert offers. */
export const offeredCard = (member: Member, uuid: string): string | undefined =>
  find(member, uuid)?.alertContent.cardData?.[0]?.id;

/**
 * Mails the member's tasks if they want that and there are any. The link shows them without signing in. It is the same
 * in all emails to an address, so that older ones still work. It ends when the emails are turned off or go elsewhere.
 */
export function mailTasks(member: Member): void {
  if (!member.snapshot || !tasksOf(member).length) return;
  const { mail: before } = member.programme;
  const token = before?.to === member.email ? before.token : randomUUID();
  const mail = { token, to: member.email, at: now().getTime() };
  member.programme.mail = mail;
  const link = `/tasks?token=${mail.token}&threshold=${mail.at}&email_type=SNAPSHOT&comm_id=m${mail.at}`;
  mailPrivately(member, 'Your Quillstride Snapshot: see what could lift your score.', link);
}
