/*
 * Tests the sign-up and what depends on it later: signing in, changes of address and phone, the
 * bureau's answers, income and retirement, and rewards for inviting others. Calls go through
 * `askAs`, as a given member or, without one, as a visitor, and a refusal comes back as `error`
 * and `message` in the answer. `start` sets up the sample before each test with the clock at
 * 2026-12-20, and `setClock` moves on from there. Tests about income share `join`, which answers
 * the last questions of the sign-up.
 */
import { expect, test } from '@playwright/test';
import type { Fields } from '../../contract/calls.ts';
import type { IncomeSource } from '../../contract/quillmark.ts';
import { setClock } from '../core/clock.ts';
import { locked } from '../core/vault.ts';
import { codes } from '../people/codes.ts';
import { confirmEmail, membersByEmail } from '../people/members.ts';
import { password } from '../seed/people.ts';
import { start } from '../sample/test-steps.ts';
import { state } from '../state.ts';
import { askAs, memberNamed } from './ask-as.ts';
import './index.ts';

test.beforeEach(() => start('2026-12-20'));

test('members who share an address each sign in with their own password, and no guess is free', () => {
  const [first, second] = [memberNamed('bounced'), memberNamed('unconfirmed')];
  const Email = 'family@mail.test';
  // The two members start with the same password, so one has to change before they share the
  // address. Otherwise, the password couldn't tell them apart.
  askAs(second)('update-password', { CurrentPassword: password, NewPassword: 'Another-Fin8' });
  for (const [member, Password] of [
    [first, password],
    [second, 'Another-Fin8'],
  ] as const)
    askAs(member)('update-user-email', { Email, PreviousEmail: member.email, Password });

  const login = (typed: string) => askAs()('login', { email: Email, password: typed, remember: false });
  const bothSignIn = (): void => {
    expect(login(password).signon?.id).toBe(first.signon.id);
    expect(login('Another-Fin8').signon?.id).toBe(second.signon.id);
  };
  // Both have to get in before and after one of them confirms the address, as confirming it must
  // not lock the other one out.
  bothSignIn();
  confirmEmail(second, Email);
  bothSignIn();

  // The right password in third place doesn't clear the wrong tries before it. Three wrong ones
  // are answered as invalid, and the fourth one needs a captcha.
  const answers = ['Wrong-1', 'Wrong-2', password, 'Wrong-3', 'Wrong-4'].map((typed) => login(typed).message);
  expect(answers).toEqual(['invalid login', 'invalid login', undefined, 'invalid login', 'captcha needed']);
});

test('an address that our emails come back from opens the account until another one is confirmed', () => {
  const member = memberNamed('bounced');
  // The old address is kept here, because `member.email` may change during the test while `login`
  // has to go on using the old one.
  const email = member.email;
  const login = () => askAs()('login', { email, password, remember: false }).message;
  askAs(member)('update-user-email', { Email: 'bea@mail.test', PreviousEmail: email, Password: password });
  expect(login()).toBeUndefined();
  confirmEmail(member, 'bea@mail.test');
  expect(login()).toBe('invalid login');
});

test('after too many emails, an address stays until another one can be sent', () => {
  const member = memberNamed('unconfirmed');
  const ask = askAs(member);
  const { email } = member;
  // Ten emails use up the limit. The change of address needs one more, so it has to fail and leave
  // the stored address alone.
  for (let sent = 0; sent < 10; sent += 1) ask('resend-email-verify', { Email: email });
  const change = { Email: 'bea@mail.test', PreviousEmail: email, Password: password };
  expect(ask('update-user-email', change).error).toBe(true);
  expect(member.email).toBe(email);
});

test('a sign-up that was only begun gives up its address and number to whoever proves that they are theirs', () => {
  const [member, begun] = [memberNamed('member'), memberNamed('unfinished')];
  const phone = '2125550177';
  // The unfinished account even has a verified number, and still has to give it up.
  begun.phone = { number: phone, verified: true };
  const ask = askAs(member);
  ask('email_token_verify', { email: begun.email });
  ask('add-user-email', { Email: begun.email, Token: codes.mail, Password: password });
  ask('phone_send_verify_code', { number: phone });
  expect(ask('verify-phone-code', { phone, code: codes.text }).error).toBeUndefined();
  // The address must lead to the new owner alone, and the number must be gone from the unfinished
  // account, not just copied.
  expect(membersByEmail(begun.email)).toEqual([member]);
  expect([member.phone.number, begun.phone.number]).toEqual([phone, '']);
  // A number that belongs to a finished account is out of reach: not even a code is sent for it.
  expect(askAs(memberNamed('light'))('phone_send_verify_code', { number: phone }).message).toBe('BLOCK_PHONE_NUMBER');
});

test('corrected details replace the old ones, and recover the account', () => {
  const member = memberNamed('reverify');
  const ask = askAs(member);
  // This SSN has no question set of its own in the bureau's sample answers, so correcting the
  // details turns on `hasQuestions`. From then on the bureau answers with the two questions,
  // whatever the SSN.
  const ssn = '987654329';
  const address = { street: '9 NE OAK AVE', city: 'TROY', state: 'NY', zip: '12180' };
  ask('join-reverify', { first_name: 'Raquel', last_name: 'Quist', birthday: '04131988', ssn, ...address });
  const { questions, key } = ask('get-auth-questions', {});
  expect(questions).toHaveLength(2);
  // The first choice is the right answer to both sample questions.
  const answers = questions.map(({ id }) => ({ id, answerChoiceId: '1' }));
  expect(ask('join-authques', { questions: answers, key, attempts: 0 })).toEqual({ next: 'income' });
  // The bureau's questions are also the reason why `ccu` comes next here instead of `addtld`.
  expect(ask('join-income', { income: 50_000, college: false, checkings: true })).toEqual({ next: 'ccu' });
  expect(ask('join-ccu', { monthlyp: 0, monthlys: 0 })).toEqual({ next: 'addtld' });
  expect(ask('join-addtld', { student: null, checking: true })).toMatchObject({ full_user: true });

  expect(ask('settings/GetPrivateInfo')).toMatchObject({ firstname: 'Raquel', lastname: 'Quist' });
  // The street is split into its parts and loses its capitals, except for the direction NE.
  expect(ask('report/GetCustomerCreditReportAddresses').addresses).toMatchObject([
    { houseNumber: '9', streetName: 'NE Oak', streetType: 'Ave', city: 'Troy', postalCode: '12180' },
  ]);
  const visitor = askAs();
  const { email } = member;
  visitor('lostpass-start', { email });
  visitor('send-password-reset-code', { email });
  expect(visitor('lostpass-verify-email', { ecode: codes.mail })).toMatchObject({ full: true });
  // The recovery has to accept the corrected birthday and the last four digits of the corrected
  // SSN.
  expect(visitor('lostpass-verify-identity', { birthday: '04131988', ssn: '4329' }).error).toBeUndefined();
});

test('the tasks are mailed to a confirmed address only, and links that were mailed to another one end', () => {
  const member = memberNamed('member');
  const ask = askAs(member);
  ask('update_snapshot', { flag: true });
  // The token is read before the address changes, so that the same link can be tried again
  // afterwards.
  const accessToken = member.programme.mail?.token ?? '';
  const follow = () => askAs()('get-quillstride-events', { accessToken });
  expect(follow().error).toBeUndefined();
  ask('make-primary-user-email', { Request: { Email: 'maya@quill.test' } });
  expect(follow().error).toBe(true);

  // With an unconfirmed address, the same call as above must add nothing to the outbox.
  member.unconfirmed = true;
  const sent = state.outbox.length;
  ask('update_snapshot', { flag: true });
  expect(state.outbox).toHaveLength(sent);
});

test('a member who signs in with another address gets the code for a new phone there', () => {
  const member = memberNamed('member');
  const visitor = askAs();
  const email = 'maya@quill.test';
  // The first call has no code and makes one go to the address entered here. The second call
  // brings that code together with the new number.
  visitor('send-reset-phone-code', { email, password, birthday: member.birthday, ssn: '4320' });
  expect(state.outbox[0]).toMatchObject({ kind: 'mail', to: email });
  const phone = '2125550160';
  const changed = { email, birthday: member.birthday, ssn: '4320', ecode: codes.mail, phone };
  expect(visitor('send-reset-phone-code', changed).error).toBeUndefined();
});

/** Finishes the sign-up with these last answers. */
function join(last: Partial<Fields<'join-addtld'>>, { income = 52_000, ssn = '987654320' } = {}) {
  // The SSN is stored directly, without the step that asks for it. Its last four digits choose the
  // bureau's answer, and the default 4320 isn't in that table, so it matches. Values in `last`
  // replace the defaults. `quillmark` asks again whenever it is called, so it shows later changes.
  const member = memberNamed('unfinished');
  const ask = askAs(member);
  member.ssn = locked(ssn);
  ask('join-income', { income, college: false, checkings: false });
  ask('join-addtld', { student: null, checking: false, monthly_expenses: 1_900, ...last });
  return { member, ask, quillmark: () => ask('get-quillmark').wallet };
}

test('each answer from the sign-up counts, and retirement is only rated after its own questions', () => {
  const { ask, quillmark } = join({ savings: 5_000, retire: 65, financial_need: 'Build credit' });
  const rating = () => quillmark().quillMark.incomeAndAssetsScore.rating;
  expect(quillmark()).toMatchObject({
    income: 52_000,
    incomeInfo: { incomeSources: [{ total: true }] },
    checkingAccount: false,
    financialNeed: 'Build credit',
    ownHome: true,
    investmentInfo: { totalBankBalance: 5_000 },
    retirementInfo: { retirementAge: 65, retired: false },
  });
  // Nobody was asked yet whether expenses should follow the accounts.
  expect(quillmark().expensesInfo?.autoUpdateMonthlyExpenses).toBeUndefined();
  // Giving a retirement age in the sign-up opens this score again. Neither a new income nor the
  // answer about income settles it; the last list has to be answered too.
  expect(rating()).toBe('InProgress');
  ask('settings/UpdatePrivateInfo', { income: 60_000 });
  ask('user/Quillmark', { mode: 'UpdateQuillmark', additionalInfo: { incomeInfo: { incomeInfoNeeded: false } } });
  expect(rating()).toBe('InProgress');
  // The list of kinds, which comes last.
  ask('user/Quillmark', { mode: 'UpdateQuillmark', additionalInfo: { investmentInfo: { bankSelected: false } } });
  expect(rating()).not.toBe('InProgress');
});

test('members who are retired already keep the income that they entered, wherever they say so', () => {
  const retired = { income: 52_000, retirementInfo: { retired: true } };
  // The member turns 39 in April, so on this day a planned age of 38 has been reached and 65 would
  // not be.
  expect(join({ retire: 38 }).quillmark()).toMatchObject(retired);
  // The sample is set up again because `join` needs the member with the unfinished sign-up a
  // second time.
  start('2026-12-20');
  const { ask, quillmark } = join({});
  const additionalInfo = { retirementInfo: { retired: true, retirementAge: 38 } };
  ask('user/Quillmark', { mode: 'UpdateQuillmark', additionalInfo });
  expect(quillmark()).toMatchObject(retired);
});

test('the income that retired members enter as a whole already contains their rent', () => {
  const { ask, quillmark } = join({ retire: 38 });
  const planned = () => quillmark().retirementPlan?.fromIncome;
  const before = planned();
  // A rent of 1,000 a month would add 12,000 a year if it were counted on top of the entered
  // income.
  const flat = { name: 'Pine St', value: 200_000, monthlyRentalComp: 1_000, loans: [] };
  ask('POST budgeting/assets', { ...flat, kind: 'property', requestId: '' });
  expect(planned()).toBe(before);
});

test('members who aren’t retired after all have their income back, also once they have entered another one', () => {
  const { ask, quillmark } = join({ retire: 65 });
  const answer = (retired: boolean, expected: number): void => {
    const additionalInfo = { retirementInfo: { retired } };
    ask('user/Quillmark', { mode: 'UpdateQuillmark', additionalInfo });
    expect(quillmark().income).toBe(expected);
  };
  const before = quillmark().incomeInfo;
  // Working and retired members have separate incomes. Retiring shows 0, as nothing was entered
  // for it yet, and the 30,000 entered then belongs to retirement. Going back restores 52,000, and
  // retiring again brings back 30,000.
  answer(true, 0);
  ask('settings/UpdatePrivateInfo', { income: 30_000 });
  answer(false, 52_000);
  // The rest of the income details must also survive the change to retirement and back.
  expect(quillmark().incomeInfo).toMatchObject({ ...before, incomeSources: [{ annualIncome: 52_000 }] });
  answer(true, 30_000);
});

test('income that lasts some years counts until they are over', () => {
  const { ask, quillmark } = join({});
  const years = { incomeLastsOption: 'Other', yearsIncomeLasts: 1 } as const;
  // Amounts without `uiAnnual` count twelve times a year: 1,000 adds 12,000 and 500 adds 6,000. So
  // 52,000 + 12,000 = 64,000 at first, 70,000 once the grant begins at 39, 58,000 without the
  // severance and 52,000 without both.
  const incomeSources: IncomeSource[] = [
    { id: 'now', name: 'Severance', type: 'OTHER', annualIncome: 1_000, ...years },
    { id: 'later', name: 'Grant', type: 'OTHER', annualIncome: 500, ...years, futureIncome: true, startAge: 39 },
  ];
  ask('user/Quillmark', { mode: 'UpdateQuillmark', additionalInfo: { incomeInfo: { incomeSources } } });
  const incomeOn = (day: string) => {
    // The clock stays where the last date puts it. The job below therefore gets its one year from
    // April 12, 2028.
    setClock(`${day}T12:00:00`);
    return quillmark().income;
  };
  // The member turns 39 on April 12.
  expect(['2026-12-20', '2027-04-12', '2027-12-01', '2028-04-12'].map(incomeOn)).toEqual([
    64_000, 70_000, 58_000, 52_000,
  ]);

  // A job that the member had before the other two ends in a year.
  const job = { id: 'said', ...years };
  // Just the id and the years are sent, yet the job keeps its 52,000. Its year is over on the
  // first day of the month in which it would end, so April 1, 2029 already shows 0.
  ask('user/Quillmark', { mode: 'UpdateQuillmark', additionalInfo: { incomeInfo: { incomeSources: [job] } } });
  expect(['2029-03-31', '2029-04-01'].map(incomeOn)).toEqual([52_000, 0]);
});

test('a pension that begins with retirement waits for members who work longer than they planned', () => {
  const { ask, quillmark } = join({ retire: 39 });
  const pension = { id: 'later', name: 'Pension', type: 'PENSION', annualIncome: 2_000 } as const;
  // `uiAnnual` marks the amount as one for the whole year, so the job counts as 52,000 while the
  // pension of 2,000 counts as 24,000.
  const work = { id: 'said', name: 'Income', type: 'WORK', annualIncome: 52_000, uiAnnual: true } as const;
  const answer = (additionalInfo: Fields<'user/Quillmark'>['additionalInfo']) =>
    ask('user/Quillmark', { mode: 'UpdateQuillmark', additionalInfo });
  answer({ incomeInfo: { incomeSources: [work, { ...pension, futureIncome: true, startAge: 39 }] } });
  answer({ hasDisabilityInsurance: false });
  const figures = () => {
    const { income, incomeInfo, quillMark } = quillmark();
    const ended = incomeInfo?.incomeSources.filter((source) => source.ended).map(({ id }) => id);
    return [income, ended, quillMark.emergencyPrepScore.disabilityInsuranceScore?.score];
  };
  // The member turned 39 on April 12.
  setClock('2027-05-01T12:00:00');
  // At 39 the planned age has come, but the member hasn't said that they are retired. The job goes
  // on, the pension waits, and missing disability insurance still costs the whole score.
  expect(figures()).toEqual([52_000, [], 0]);
  answer({ retirementInfo: { retired: true } });
  // Retirement ends the job and starts the pension, and without a job to insure the score is full.
  expect(figures()).toEqual([24_000, ['said'], 100]);
});

test('an unknown income is asked for, wherever it is entered or removed', () => {
  const { ask, quillmark } = join({});
  const holiday = () => ask('holidaycalculator-calculate', {});
  expect(holiday()).toMatchObject({ income: 52_000, monthlyExpenses: 1_900, message2: '670' });
  // Confirmed figures are stored for the whole account, so the private details show the new income
  // as well.
  ask('holidaycalculator-calculate', { income: 70_000, monthlyExpenses: 2_000, savings: 1_000, confirmed: true });
  expect(ask('settings/GetPrivateInfo').income).toBe(70_000);

  ask('settings/UpdatePrivateInfo', { income: null });
  // The three places read the income separately, and none may turn an unknown one into 0.
  expect([ask('settings/GetPrivateInfo').income, ask('get-profile').income, quillmark().income]).toEqual([
    null,
    null,
    null,
  ]);
  expect(holiday()).toMatchObject({ income: null, monthlyExpenses: 2_000, message2: '0', holidayInputsUpdated: false });
  const insured = { hasDependents: true, currentLifeInsuranceCoverage: 100_000 };
  ask('user/Quillmark', { mode: 'UpdateQuillmark', additionalInfo: insured });
  // Cover can't be rated against an unknown income, so the rating has to stay open.
  expect(quillmark().quillMark.emergencyPrepScore.lifeInsuranceScore?.rating).toBe('InProgress');

  // An income of 0 is an answer and must not be taken for a missing one.
  ask('settings/UpdatePrivateInfo', { income: 0 });
  expect(ask('settings/GetPrivateInfo').income).toBe(0);
  ask('settings/UpdatePrivateInfo', { income: 80_000 });
  expect(holiday()).toMatchObject({ income: 80_000, holidayInputsUpdated: true });
});

test('with too little credit history, no page has anything from a report', () => {
  // An SSN that ends in 4323 makes the bureau answer `thin file`. The sign-up is completed even
  // so, and the pages have to cope with a report that has nothing in it.
  const { ask } = join({}, { ssn: '987654323' });
  const { accounts, inquiries, publicRecords, userData } = ask('get-report');
  expect([accounts.tradelines, inquiries, publicRecords]).toEqual([{ opened: {}, closed: {} }, [], []]);
  expect(userData).toMatchObject({ standing: 'Thinfile', vantageScore: null });
  expect(ask('get-timeline-events', { limit: 9, offset: 0 }).events).toEqual([]);
  expect(ask('report/GetCustomerCreditReportAddresses').addresses).toEqual([]);
});

for (const [what, ssn, later, screen] of [
  ['found no report', '987654327', '2027-01-18', 'notice::too_many_registration_attempts'],
  ['found no report, and may be asked again', '987654327', '2027-01-20', undefined],
  ['knew too little, and may be asked again', '987654329', '2027-01-20', undefined],
  ['couldn’t verify them', '987654325', '2027-01-18', 'notice::incorrect'],
  ['couldn’t verify them, and may be asked again', '987654325', '2027-01-20', undefined],
] as const)
  test(`where people go who have answered everything, but the bureau ${what}`, () => {
    // The sign-up ends on December 20, so January 18 is 29 days later and January 20 is 31. The
    // waiting time lies between them: the notice still shows on the first date and is gone on the
    // second.
    const { member } = join({}, { ssn });
    setClock(`${later}T12:00:00`);
    expect(askAs()('login', { email: member.email, password, remember: false }).reg_screen).toBe(screen);
  });

test('members with a light account who have begun to ask for their credit report still go to their start page', () => {
  const member = memberNamed('light');
  // One step is enough to put the member in the middle of the sign-up. A light account works
  // without a report, so signing in must not send them back there.
  const begun = askAs(member)('join-name', { first_name: 'Leo', last_name: 'Okafor' });
  expect(begun.next).toBe('address');
  expect(askAs()('login', { email: member.email, password, remember: false }).reg_screen).toBeUndefined();
});

for (const ssn of ['987654325', '987654327'])
  test(`people whom the bureau couldn’t find or verify can correct all details after 30 days: ${ssn}`, () => {
    const { member, ask } = join({}, { ssn });
    const name = { first_name: 'Uma', last_name: 'Reyes' };
    const address = { street: '12 ELM ST', city: 'ALBANY', state: 'NY', zip: '12207' };
    // The corrected SSN ends in 4320, which matches, so the member gets the bureau's questions
    // next.
    const correct = () => ask('join-revalidate', { ...name, ...address, birthday: '04121989', ssn: '987654320' });
    setClock('2027-01-18T12:00:00');
    expect(correct().error).toBe(true);
    setClock('2027-01-20T12:00:00');
    expect(correct()).toEqual({ next: 'authques' });
    const { questions, key } = ask('get-auth-questions', {});
    const right = questions.map(({ id }) => ({ id, answerChoiceId: '1' }));
    // Income, expenses and the checking account were answered in `join`, so the right answers lead
    // past those steps to the dashboard.
    expect(ask('join-authques', { questions: right, key, attempts: 1 })).toEqual({ next: 'dashboard' });
    expect(member.birthday).toBe('04121989');
  });

for (const [again, next] of [
  ['987654329', { next: 'dashboard' }],
  ['987654327', { next: 'notice', data: { type: 'too_many_registration_attempts' } }],
  ['987654324', { next: 'revalidate' }],
] as const)
  test(`people who ask the bureau again don’t answer the last questions again: ${again}`, () => {
    const { member, ask } = join({ retire: 65 }, { ssn: '987654329' });
    // The income changes between the two requests, and asking the bureau again must not bring back
    // the old one.
    ask('settings/UpdatePrivateInfo', { income: 60_000 });
    setClock('2027-01-20T12:00:00');
    // The wait for the first problem is over, so the same SSN now matches. The second SSN brings a
    // new problem with a wait of its own, and the third asks for corrected details.
    expect(ask('join-ssn', { ssn: again, allow_report: true })).toEqual(next);
    expect(member.signon.full).toBe(next.next === 'dashboard');
    expect(ask('settings/GetPrivateInfo').income).toBe(60_000);
  });

test('whoever joins through a member’s link and buys a plan earns them something, which is paid out once', () => {
  const member = memberNamed('member');
  const program = () => askAs(member)('affiliateprograms/GetProgramInfo');
  const payouts = () => program().activity.filter(({ status }) => status === 'payout');
  // The figures are read before the friend joins, because the member has earlier earnings and a
  // pending amount that the checks below have to tell apart from the new one.
  const before = program();
  const earlier = payouts().length;
  // The member is away until May.
  setClock('2027-02-10T12:00:00');
  const email = 'friend@mail.test';
  const visitor = askAs();
  visitor('email_token_send', { email });
  const account = { email, ecode: codes.mail, password, referredBy: member.signon.id };
  visitor('update-password-logged', { ...account, WitoutCurrentPassword: true });

  // The friend's account was just created, so it is the last in the list.
  const friend = askAs(state.members.at(-1));
  // The friend buys one plan and then a higher one, but the member's total may grow by 20 just
  // once.
  for (const priceNickname of ['premium-year', 'premium-plus-year']) {
    const card = { paymentMethodId: 'pm_sample_4242_1230', skipGroupCheck: false };
    const order = { requestId: priceNickname, priceNickname, ...card };
    expect(friend('POST payments/CreateOrderWithPaymentMethod', order).error).toBeUndefined();
  }
  setClock('2027-05-10T12:00:00');
  expect(program().totalRevenue - before.totalRevenue).toBe(20);
  // New payouts come first, so cutting off the number of earlier ones leaves those made since.
  // These are the amount that was pending before and the 20 for the friend, with no repeat up to
  // May.
  expect(payouts().slice(0, -earlier)).toMatchObject([
    { date: '2027-02-28', revenue: '-$20' },
    { date: before.pendingDate, revenue: `-$${before.pendingRevenue}` },
  ]);
});
