import { captchaProblem } from '../captcha.ts';
import { send } from '../codes.ts';
import { refuse } from '../errors.ts';
import { on } from '../registry.ts';
import { memberById, sessionOf } from '../visits.ts';

on(
  'POST /home/submit-feedback',
  ({ visit, data: { subject, comment, email, supportId = '', captcha } }) => {
    const member = memberById(sessionOf(visit)?.member);
    const problem = member ? null : captchaProblem(captcha);
    if (problem) refuse(problem);
    const [bad] = /<[^>]*>?/.exec(comment) ?? [];
    if (bad) refuse('Validation error', { exception: { msg: 'Please leave this out', bad } });
    const from = member?.email ?? email ?? refuse('email missing');
    send('mail', 'our support', `${subject}, from ${from} ${supportId}: ${comment}`);
    return {};
  },
  { session: false },
);
