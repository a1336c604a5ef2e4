import { on } from '../registry.ts';

on('get_notification_rpc', ({ member }) => ({ notif: member.community }));

on(
  'set_notification_rpc',
  // Nobody else's settings, whoever the request names.
  ({ member, data }) => {
    const known = Object.entries(data).filter(([key]) => key in member.community);
    Object.assign(member.community, Object.fromEntries(known));
    return {};
  },
  { edits: true },
);

on('get_unsubscribed_notif', ({ member: { mails } }) => ({ list: [{ 'Tier Selected': mails.tier }, ...mails.off] }));

on(
  'update_subscription_logged',
  ({ member: { mails }, data: { preferences, tierSelected } }) => {
    mails.tier = tierSelected;
    const back = new Set(preferences.map(({ commId }) => commId));
    mails.off = mails.off.filter(({ comm_id }) => !back.has(comm_id));
    return {};
  },
  { edits: true },
);

on('GET settings/GetUserPushSettings', ({ member }) => member.push);

on(
  'settings/UpdateUserPushSettings',
  ({ member, data: { CREDIT_SCORE_ALERT } }) => {
    member.push = { CREDIT_SCORE_ALERT };
    return {};
  },
  { edits: true },
);
