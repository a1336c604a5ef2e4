import { expect, test } from '@playwright/test';
import { codes } from '../people/codes.ts';
import { confirmEmail } from '../people/members.ts';
import { password } from '../seed/people.ts';
import { reset } from '../sample/reset.ts';
import { askAs, memberNamed } from './ask-as.ts';
import './index.ts';

test.beforeEach(() => reset());

test('members who share an address each sign in with their own password, and no guess is free', () => {
  const [first, second] = [memberNamed('bounced'), memberNamed('unconfirmed')];
  const Email = 'family@mail.test';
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
  bothSignIn();
  confirmEmail(second, Email);
  bothSignIn();

  const answers = ['Wrong-1', 'Wrong-2', password, 'Wrong-3', 'Wrong-4'].map((typed) => login(typed).message);
  expect(answers).toEqual(['invalid login', 'invalid login', undefined, 'invalid login', 'captcha needed']);
});

test('corrected details replace the old ones, and recover the account', () => {
  const member = memberNamed('reverify');
  const ask = askAs(member);
  const ssn = '987654329';
  const address = { street: '9 NE OAK AVE', city: 'TROY', state: 'NY', zip: '12180' };
  ask('join-reverify', { first_name: 'Raquel', last_name: 'Quist', birthday: '04131988', ssn, ...address });
  const { questions, key } = ask('get-auth-questions', {});
  expect(questions).toHaveLength(2);
  const answers = questions.map(({ id }) => ({ id, answerChoiceId: '1' }));
  expect(ask('join-authques', { questions: answers, key, attempts: 0 })).toEqual({ next: 'income' });
  expect(ask('join-income', { income: 50_000, college: false, checkings: true })).toEqual({ next: 'ccu' });
  expect(ask('join-ccu', { monthlyp: 0, monthlys: 0 })).toEqual({ next: 'addtld' });
  expect(ask('join-addtld', { student: null, checking: true })).toMatchObject({ full_user: true });

  expect(ask('settings/GetPrivateInfo')).toMatchObject({ firstname: 'Raquel', lastname: 'Quist' });
  expect(ask('report/GetCustomerCreditReportAddresses').addresses).toMatchObject([
    { houseNumber: '9', streetName: 'NE Oak', streetType: 'Ave', city: 'Troy', postalCode: '12180' },
  ]);
  const visitor = askAs();
  const { email } = member;
  visitor('lostpass-start', { email });
  visitor('send-password-reset-code', { email });
  expect(visitor('lostpass-verify-email', { ecode: codes.mail })).toMatchObject({ full: true });
  expect(visitor('lostpass-verify-identity', { birthday: '04131988', ssn: '4329' }).error).toBeUndefined();
});
