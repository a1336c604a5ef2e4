/*
 * Builds the HTML of a control page as one string, from the shared `state` and the sample's clock
 * at the moment of the call. `samplePage` puts the pieces together: small helpers turn members and
 * messages into rows, and buttons carry their request in data attributes. The script in the page
 * posts that request to `/__sample/` and then reloads, so the outcome shows because the page is
 * built again. Nothing here changes the state itself. Rows are passed around as finished HTML, so
 * text has to be escaped where a row is made, not later.
 */
import { dayFromNow } from '../core/clock.ts';
import { escapeHtml } from '../core/html.ts';
import { emailsOf, nameOf } from '../people/members.ts';
import { isOptedOut } from '../people/phones.ts';
import { password } from '../seed/people.ts';
import { type Member, type Message, state } from '../state.ts';

/**
 * What to type, and what comes of it. This is plain text for display: changing a line here doesn't
 * change how the service answers. The quotes and other special characters are fine, because
 * `samplePage` escapes both halves.
 */
const inputs: [string, string][] = [
  ['any other …@quill.test in sign-up', 'a mailed code'],
  ['new.user@gmial.com', '"Did you mean"'],
  ['biz@quill.test in sign-up', 'the notice for business addresses'],
  ['phone 2125550142', 'in use'],
  ['phone 2125550150', 'doesn’t take our texts until it has sent START'],
  ['phone 2125550151, 2125550152', 'can’t be changed now; too many codes'],
  ['any other phone 212555xxxx', 'a texted code'],
  ['SSN 987-65-4320', 'found'],
  ['SSN …4321', 'two questions: the first answer is right'],
  ['SSN …4322', 'a passcode'],
  ['SSN …4323', 'too little credit history'],
  ['SSN …4324, 4325', 'after the last step: revalidate, incorrect'],
  ['SSN …4326, 4327', 'after the last step: too many tries, for 7 days; not found, for 30 days'],
  ['SSN …4328, 4329', 'after the last step: the bureau answers the next day; no score'],
];

/**
 * The JSON has double quotes, which would end the attribute if they weren't escaped. The browser
 * turns them back, so the script posts `{"days":1}` exactly as it was made here. `control` and
 * `kind` go in as they are, so they must be plain words.
 */
const button = (control: string, body: object, text: string, kind = ''): string =>
  `<button class="${kind}" data-control="${control}" data-body="${escapeHtml(JSON.stringify(body))}">${escapeHtml(text)}</button>`;

/**
 * The rows are already HTML and aren't escaped again.
 */
const list = (rows: string[]): string => `<ul>${rows.map((row) => `<li>${row}</li>`).join('')}</ul>`;
const muted = (text: string): string => `<small>${text}</small>`;

/**
 * `dayFromNow` gives a day such as 2027-03-04, which `Date` reads as midnight in UTC. Without the
 * same zone in the output, a server west of Greenwich would show March 3.
 */
const today = (): string =>
  new Date(dayFromNow(0)).toLocaleDateString('en-US', {
    weekday: 'long',
    month: 'long',
    day: 'numeric',
    year: 'numeric',
    timeZone: 'UTC',
  });

/**
 * The main address is the bold title, so it is left out of the details. `filter(Boolean)` drops an
 * empty name or number, which would otherwise leave a stray dot between the others.
 */
function memberRow(member: Member): string {
  const { about = 'Has signed up here', email, phone, registrationStatus } = member;
  const addresses = emailsOf(member).map(({ value }) => value);
  // The status belongs to the member, not to an address: while it is `emailverify`, no address
  // gets a button, and otherwise every unconfirmed one does.
  const unread = emailsOf(member).filter(({ confirmed }) => !confirmed && registrationStatus !== 'emailverify');
  const details = [nameOf(member), phone.number, ...addresses.filter((address) => address !== email)];
  return [
    `<b>${escapeHtml(email)}</b>${escapeHtml(about)}`,
    muted(escapeHtml(details.filter(Boolean).join(' · '))),
    ...unread.map(({ value }) => button('confirm', { email: value }, `Confirm ${value}`)),
  ].join('');
}

/**
 * There is no time zone here, so messages show the server's local time, unlike the date in the
 * heading. `as const` keeps the literal types that `toLocaleString` asks for.
 */
const sentAt = { month: 'short', day: 'numeric', hour: 'numeric', minute: '2-digit' } as const;

const messageRow = ({ kind, to, text, link, at }: Message): string =>
  [
    muted(`${new Date(at).toLocaleString('en-US', sentAt)} · ${kind} to ${escapeHtml(to)}`),
    `<span>${escapeHtml(text)}</span>`,
    ...(link ? [`<a href="${escapeHtml(link)}">${escapeHtml(link)}</a>`] : []),
  ].join('');

/** This many messages are always visible. */
const newest = 5;

/**
 * Takes the outbox as it is ordered, with the first entries as the newest. Of seven messages, five
 * are visible and two are folded away; with five or fewer there is no "Earlier".
 */
function messages(): string {
  const rows = state.outbox.map(messageRow);
  if (!rows.length) return '<p>Nothing has been sent yet.</p>';
  const earlier = rows.slice(newest);
  return (
    list(rows.slice(0, newest)) +
    (earlier.length ? `<details><summary>Earlier</summary>${list(earlier)}</details>` : '')
  );
}

/**
 * `light-dark()` follows the system's setting only because `color-scheme` names both schemes.
 * `min(100%, …)` in the columns keeps them from being wider than a narrow screen.
 */
const style = `
  :root { color-scheme: light dark; font: 16px/1.5 system-ui; accent-color: light-dark(#2141ac, #a3bcfc);
    background: light-dark(#f7f2f0, #0c0e1b); color: light-dark(#151c38, #ececf5) }
  body { margin: 0 }
  main { display: grid; grid-template-columns: repeat(auto-fit, minmax(min(100%, 26rem), 1fr)); gap: 1rem;
    max-width: 76rem; margin: 0 auto; padding: 1rem; align-items: start; overflow-wrap: anywhere }
  h1, .wide { grid-column: 1 / -1 }
  h1, h2, p { margin: 0 }
  h1 { font-size: 1.625rem }
  h2 { font-size: 1.0625rem }
  section { display: grid; gap: .75rem; padding: 1.25rem; border-radius: 1.5rem; background: light-dark(#fff, #15192a) }
  ul { display: grid; grid-template-columns: repeat(auto-fill, minmax(min(100%, 20rem), 1fr)); gap: 1rem 2rem; margin: 0;
    padding: 0; list-style: none }
  li { display: grid; align-content: start; justify-items: start }
  li button { margin-top: .5rem }
  small { font-size: .875rem; color: light-dark(#565b70, #a8abc0) }
  a, summary { color: light-dark(#2141ac, #a3bcfc) }
  summary { padding: .625rem 0; cursor: pointer }
  div { display: flex; flex-wrap: wrap; gap: .5rem }
  button { min-height: 44px; padding: .5rem 1rem; border: 0; border-radius: 1rem; font: inherit; font-weight: 600;
    background: light-dark(#dce6ff, #27325c); color: light-dark(#2141ac, #a3bcfc); cursor: pointer }
  button.main { background: light-dark(#2141ac, #a3bcfc); color: light-dark(#fff, #101a45) }
  button:disabled { opacity: .5 }
  :focus-visible { outline: 3px solid light-dark(#2141ac, #a3bcfc); outline-offset: 2px }
`;

/**
 * One listener serves all buttons; a click on anything without `data-control` ends at once. The
 * button is disabled so that a second click can't send the request twice. A failed request is
 * swallowed and the page reloads all the same, which shows the state as it really is.
 */
const script = `addEventListener('click', async ({ target }) => {
  const { control, body } = target.dataset;
  if (!control || (control === 'reset' && !confirm('This deletes everything that was changed or added.'))) return;
  target.disabled = true;
  await fetch('/__sample/' + control, { method: 'POST', body }).catch(() => null);
  location.reload();
})`;

/** The page /__sample, for people who try the app: it lists the members, and what was mailed and texted to them. */
export function samplePage(): string {
  // The START button is there only while this number is opted out; otherwise the list is empty and
  // adds nothing.
  const numbers = ['2125550150'].filter(isOptedOut);
  return `<!doctype html><html lang="en"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>Sample service</title>
<style>${style}</style>
<main><h1>Sample service</h1>
<section><h2>${today()}</h2>
<p>Each day brings something new. <a href="/">Open the app</a></p>
<div>${button('later', { days: 1 }, 'Next day', 'main')}${button('later', { months: 1 }, 'Next month', 'main')}
${button('reset', { anew: true }, 'Begin anew')}</div>
</section>
<section><h2>Mails and texts</h2>${messages()}</section>
<section class="wide"><h2>Who you can be</h2>
<p>Everybody’s password is <b>${password}</b>. They were born on 04/12/1988, and their SSN ends in 4320.</p>
${list(state.members.map(memberRow))}
</section>
<section class="wide"><h2>What you can type</h2>
<p>Mailed codes are 246810, texted ones 135790, and the bureau’s passcode is 24680.</p>
${list(inputs.map(([typed, answer]) => `<b>${escapeHtml(typed)}</b>${escapeHtml(answer)}`))}
</section>
<section class="wide"><h2>What can happen</h2>
<div>${numbers.map((number) => button('start', { phone: number }, `Text START from ${number}`)).join('')}
${button('session', { expiresIn: 0 }, 'Expire all sessions')}
${button('inquiry', { outcome: 'completed' }, 'Finish the identity check: completed')}
${button('inquiry', { outcome: 'failed' }, 'Finish the identity check: failed')}</div>
</section>
</main><script>${script}</script></html>`;
}
