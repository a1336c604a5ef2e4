/*
 * Mails feedback to support, either about the link of an account or as a general message. Texts
 * with markup are refused, with the offending tag in the error.
 */
import { captchaProblem } from '../core/captcha.ts';
import { send } from '../people/codes.ts';
import { refuse } from '../core/errors.ts';
import { writer } from '../public/posts.ts';
import { on } from '../calls/registry.ts';

/** "My balance is < 500" contains no markup. */
function refuseMarkup(text: string): void {
  // A tag needs a letter right after the bracket or slash, so "<b>" is caught. Without a match,
  // bad is undefined.
  const [bad] = /<\/?[a-z][^>]*>/i.exec(text) ?? [];
  if (bad) refuse('Validation error', { exception: { msg: 'Please leave this out', bad } });
}

on('POST /home/submit-feedback', 'visitor', ({ self, data }) => {
  // The presence of this key tells the two forms apart, whatever its value.
  if ('unlinking' in data) {
    writer(self);
    if (!data.reason.trim()) refuse('Validation error', { exception: { msg: 'Please say what is wrong' } });
    refuseMarkup(data.reason);
    send('mail', 'our support', `Link of ${data.tradeline} with ${data.creditor_id}: ${data.reason}`);
    return;
  }
  const { subject, comment, email, supportId = '' } = data;
  // The app asks visitors for their address. Whoever sends none had a session that is over.
  const from = self?.email ?? email ?? writer(self).email;
  // Only visitors who aren't signed in have to pass the captcha.
  const problem = self ? null : captchaProblem();
  if (problem) refuse(problem);
  refuseMarkup(comment);
  send('mail', 'our support', `${subject}, from ${from} ${supportId}: ${comment}`);
});
