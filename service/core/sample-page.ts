/*
 * Builds one HTML page as a string, from the members and the outbox as they are at the moment of
 * the call. Buttons carry the name of a control and a JSON body in their data attributes. One
 * click listener at the end of the page posts that body to `/__sample/` plus the name, then
 * reloads, so the page is built again from the changed state.
 */
import { dayFromNow, showDay } from './clock.ts';
import { emailsOf, unfinishedAt } from '../people/members.ts';
import { isOptedOut } from './phones.ts';
import { password } from '../seed/people.ts';
import { type Member, state } from './state.ts';

/** Escapes a text for HTML, because the page also shows texts that people have typed. */
export const plain = (text: string): string => text.replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`);

/**
 * Heads and cells go in as HTML, which lets a cell hold buttons, links and line breaks. Typed
 * texts therefore have to go through `plain` before they get here.
 */
const table = (heads: string[], rows: string[][]): string =>
  `<table><tr>${heads.map((head) => `<th>${head}</th>`).join('')}</tr>${rows
    .map((cells) => `<tr>${cells.map((cell) => `<td>${cell}</td>`).join('')}</tr>`)
    .join('')}</table>`;

/**
 * The first case that holds wins: a locked member who also has a captcha due is shown as locked.
 */
const leadsTo = (member: Member): string => {
  if (member.locked) return '"Oops, Account Locked"';
  if (member.captchaDue) return 'a captcha, then the start page';
  if (member.notifications.twoFactorAuthentication) return 'the texted code, then the start page';
  return unfinishedAt(member) ?? 'the start page';
};

/**
 * These pairs only describe answers and decide none, so they have to be kept in step by hand. They
 * are escaped when the table is built, so quotes can stand here as they are.
 */
const inputs: [string, string][] = [
  ['any other …@quill.test in sign-up', 'a mailed code'],
  ['new.user@gmial.com', '"Did you mean"'],
  ['biz@quill.test in sign-up', 'the notice for business addresses'],
  ['phone 2125550142', 'in use'],
  ['phone 2125550150', "doesn't take our texts until it has sent START"],
  ['phone 2125550151, 2125550152', "can't be changed now; too many codes"],
  ['any other phone 212555xxxx', 'a texted code'],
  ['SSN 987-65-4320', 'found'],
  ['SSN …4321', 'two questions: the first answer is right'],
  ['SSN …4322', 'a passcode'],
  ['SSN …4323', 'too little credit history'],
  ['SSN …4324 to 4327', 'after the last step: revalidate, incorrect, duplicate, too many tries'],
  ['SSN …4328, 4329', 'the last step is refused: a difficulty at the bureau, no score'],
];

/**
 * Quotes in the JSON would end the attribute: `{"days":1}` is written as `{&#34;days&#34;:1}`, and
 * `dataset.body` gives the browser's script the JSON back.
 */
const button = (control: string, body: object, text: string): string =>
  `<button data-control="${control}" data-body="${plain(JSON.stringify(body))}">${plain(text)}</button>`;

/** The page /__sample, for people who try the app: it lists the members, and what was mailed and texted to them. */
export function samplePage(): string {
  const accounts = state.members.map((member) => [
    emailsOf(member)
      .map(
        ({ value, confirmed }) =>
          plain(value) + (confirmed ? '' : ` ${button('confirm', { email: value }, 'Confirm')}`),
      )
      .join('<br>'),
    member.phone.number,
    leadsTo(member),
  ]);
  // The newest comes first and there are at most 50, because `send` adds at the front and cuts the
  // rest.
  const messages = state.outbox.map(({ kind, to, text, link, at }) => [
    new Date(at).toLocaleTimeString('en-US'),
    kind,
    plain(to),
    plain(text) + (link ? ` <a href="${plain(link)}">${plain(link)}</a>` : ''),
  ]);
  // If the number isn't opted out, this is empty and the START button is left out.
  const numbers = ['2125550150'].filter(isOptedOut);
  // The codes in this text are written out, not read from `codes`, so a change there has to be
  // repeated here.
  return `<!doctype html><html lang="en"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>Sample service</title>
<style>:root{color-scheme:light dark;font:16px/1.5 system-ui}body{margin:2rem auto;max-width:60rem;padding:0 1rem}
td,th{padding:.3rem 1rem .3rem 0;text-align:left;vertical-align:top}button{min-height:44px;margin:0 .5rem .5rem 0}</style>
<h1>Sample service</h1>
<p>Everybody's password is <b>${password}</b>. Codes: mailed 246810, texted 135790, the bureau's passcode 24680.
Members were born on 04/12/1988, and their SSN ends in 4320.</p>
<p>${numbers.map((number) => button('start', { phone: number }, `Text START from ${number}`)).join('')}
${button('session', { expiresIn: 0 }, 'Expire all sessions')}
${button('inquiry', { outcome: 'completed' }, 'Finish the identity check: completed')}
${button('inquiry', { outcome: 'failed' }, 'Finish the identity check: failed')}
${button('reset', { anew: true }, 'Begin anew')}</p>
<p>It is <b>${showDay(dayFromNow(0))}</b>. ${button('later', { days: 1 }, 'Next day')}${button('later', { months: 1 }, 'Next month')}</p>
<h2>Mails and texts</h2>${table(['At', '', 'To', 'Text'], messages)}
<h2>Accounts</h2>${table(['Address', 'Phone', 'The sign-in leads to'], accounts)}
<h2>What to type</h2>${table(
    ['Typed', 'Answer'],
    inputs.map(([typed, answer]) => [plain(typed), plain(answer)]),
  )}
<script>addEventListener('click', async ({ target: { dataset } }) => {
  if (!dataset.control) return;
  await fetch('/__sample/' + dataset.control, { method: 'POST', body: dataset.body });
  location.reload();
});</script></html>`;
}
