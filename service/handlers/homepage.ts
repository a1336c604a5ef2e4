/*
 * Texts visitors a link to the app store for their phone, within a limit for the number.
 */
import { now } from '../core/clock.ts';
import { countMessage, send } from '../people/codes.ts';
import { refuse } from '../core/errors.ts';
import { isOptedOut } from '../people/phones.ts';
import { on } from '../calls/registry.ts';
import { state } from '../state.ts';

const stores = { android: 'https://play.google.com/store/apps/', ios: 'https://apps.apple.com/' };
const most = 3;
const period = 24 * 60 * 60_000;

on('POST app/link', 'visitor', ({ visit, data: { phone, android } }) => {
  // Anybody can enter any number, so each number only gets a few texts.
  if (!/^[2-9]\d{9}$/.test(phone) || isOptedOut(phone)) refuse('phone invalid');
  // Texts with a link from the last 24 hours count, so a fourth request within a day is refused.
  // This comes before `countMessage`, so refused requests don't reach that count.
  const links = state.outbox.filter(({ to, link, at }) => to === phone && link && at > now().getTime() - period);
  if (links.length >= most) refuse('limit exceeded');
  countMessage(visit, 'text', 'limit exceeded');
  send('text', phone, 'Here is Quillfin for your phone:', android ? stores.android : stores.ios);
});
