import { mails } from '../seed/settings.ts';
import type { Member } from '../state.ts';
import { send } from './codes.ts';

export type Mail = keyof typeof mails;

/** Mails a member something private. An address that nobody has confirmed may be somebody else's, and gets nothing. */
export function mailPrivately({ email, unconfirmed }: Member, text: string, link?: string): void {
  if (!unconfirmed) send('mail', email, text, link);
}

/** Whether a member gets one of the emails that can be turned off. */
export function wantsMail({ mails: { tier, off } }: Member, mail: Mail): boolean {
  const { comm_id: id, Tier } = mails[mail];
  return !off.some(({ comm_id }) => comm_id === id) && (tier === 'All' || tier === Tier);
}

/** Emails about a new score are turned on and off together with the score updates. */
export function followScoreUpdates({ mails: chosen, notifications }: Member): void {
  const { creditScoreUpdateNotification: updates, creditScoreUpdateNotificationEmail: by_mail } = notifications;
  const others = chosen.off.filter(({ comm_id }) => comm_id !== mails.score.comm_id);
  chosen.off = updates && by_mail ? others : [...others, mails.score];
}

/** Members who turn these emails on follow their score every month, unless they have already chosen how often. */
export function followScoreMails({ notifications }: Member, on: boolean): void {
  if (on && !notifications.creditScoreUpdateNotification)
    Object.assign(notifications, { creditScoreUpdateNotification: true, creditScoreUpdateNotificationFreq: 'MONTHLY' });
  notifications.creditScoreUpdateNotificationEmail = on;
}
