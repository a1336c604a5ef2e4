import { refuse } from '../core/errors.ts';
import { on } from '../calls/registry.ts';
import { followScoreMails } from '../people/mails.ts';
import { mails as optionalMails } from '../seed/settings.ts';

const owner = { by: 'owner', plan: 'basic' } as const;
const self = { by: 'self', plan: 'basic' } as const;

on('get_notification_rpc', ({ member }) => ({ notif: member.community }), owner);

on(
  'set_notification_rpc',
  // The request also names a member. It is ignored: members only change their own settings.
  ({ member, data }) => {
    const known = Object.entries(data).filter(([key]) => key in member.community);
    Object.assign(member.community, Object.fromEntries(known));
    return {};
  },
  owner,
);

on(
  'get_unsubscribed_notif',
  ({ member: { mails } }) => {
    const off = new Set(mails.off.map(({ comm_id }) => comm_id));
    return {
      list: [{ 'Tier Selected': mails.tier }, ...mails.off],
      on: Object.values(optionalMails).filter(({ comm_id }) => !off.has(comm_id)),
    };
  },
  owner,
);

on(
  'update_subscription_logged',
  ({ member, data: { preferences, tierSelected } }) => {
    const { mails } = member;
    if (tierSelected) mails.tier = tierSelected;
    for (const { commId, emailStatus } of preferences) {
      mails.off = mails.off.filter(({ comm_id }) => comm_id !== commId);
      if (emailStatus === 'false')
        mails.off.push(...Object.values(optionalMails).filter(({ comm_id }) => comm_id === commId));
      if (commId === optionalMails.score.comm_id) followScoreMails(member, emailStatus === 'true');
    }
    return {};
  },
  owner,
);

// The app on the phone and the page in a browser have different calls for the same choice.
on(
  'GET settings/GetUserPushSettings',
  ({ member }) => ({ CREDIT_SCORE_ALERT: member.notifications.creditScoreUpdateNotificationPush }),
  owner,
);

on(
  'settings/UpdateUserPushSettings',
  ({ member, data: { CREDIT_SCORE_ALERT } }) => {
    member.notifications.creditScoreUpdateNotificationPush = CREDIT_SCORE_ALERT;
    return {};
  },
  owner,
);

on(
  'misc/InitializePushVerification',
  ({ self }) => {
    self.pushCheck = { uuid: crypto.randomUUID(), at: Date.now() };
    return { uuid: self.pushCheck.uuid };
  },
  self,
);

/** In the sample, the notification is confirmed after this many milliseconds, as if somebody had tapped it. */
const search = 4000;

on(
  'poll_push_verification_status',
  ({ self: { pushCheck }, data: { uuid } }) => {
    if (pushCheck?.uuid !== uuid) refuse('This notification has expired.');
    const is_done = Date.now() > pushCheck.at + search;
    return { isPollingComplete: is_done, isVerified: is_done };
  },
  self,
);
