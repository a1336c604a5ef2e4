import { refuse } from '../core/errors.ts';
import { on } from '../calls/registry.ts';
import { followScoreMails } from '../people/mails.ts';
import { mails as optionalMails } from '../seed/settings.ts';

on('get_notification_rpc', 'owner', ({ member }) => ({ notif: member.community }));

// The request also names a member. It is ignored: members only change their own settings.
on('set_notification_rpc', 'owner', ({ member, data }) => {
  const known = Object.entries(data).filter(([key]) => key in member.community);
  Object.assign(member.community, Object.fromEntries(known));
});

on('get_unsubscribed_notif', 'owner', ({ member: { mails } }) => {
  const off = new Set(mails.off.map(({ comm_id }) => comm_id));
  return {
    list: [{ 'Tier Selected': mails.tier }, ...mails.off],
    on: Object.values(optionalMails).filter(({ comm_id }) => !off.has(comm_id)),
  };
});

on('update_subscription_logged', 'owner', ({ member, data: { preferences, tierSelected } }) => {
  const { mails } = member;
  if (tierSelected) mails.tier = tierSelected;
  for (const { commId, emailStatus } of preferences) {
    mails.off = mails.off.filter(({ comm_id }) => comm_id !== commId);
    if (emailStatus === 'false')
      mails.off.push(...Object.values(optionalMails).filter(({ comm_id }) => comm_id === commId));
    if (commId === optionalMails.score.comm_id) followScoreMails(member, emailStatus === 'true');
  }
});

// The app on the phone and the page in a browser have different calls for the same choice.
on('GET settings/GetUserPushSettings', 'owner', ({ member }) => ({
  CREDIT_SCORE_ALERT: member.notifications.creditScoreUpdateNotificationPush,
}));

on('settings/UpdateUserPushSettings', 'owner', ({ member, data: { CREDIT_SCORE_ALERT } }) => {
  member.notifications.creditScoreUpdateNotificationPush = CREDIT_SCORE_ALERT;
});

on('misc/InitializePushVerification', 'self', ({ self }) => {
  self.pushCheck = { uuid: crypto.randomUUID(), at: Date.now() };
  return { uuid: self.pushCheck.uuid };
});

/** In the sample, the notification is confirmed after this many milliseconds, as if somebody had tapped it. */
const search = 4000;

on('poll_push_verification_status', 'self', ({ self: { pushCheck }, data: { uuid } }) => {
  if (pushCheck?.uuid !== uuid) refuse('This notification has expired.');
  const is_done = Date.now() > pushCheck.at + search;
  return { isPollingComplete: is_done, isVerified: is_done };
});
