import { expect, test } from '@playwright/test';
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
