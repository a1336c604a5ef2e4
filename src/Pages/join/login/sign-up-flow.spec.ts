import { expect, it } from 'vitest';
import { formOf } from './sign-in-query';
import { signUpData } from './sign-up-flow';

it.each([
  ['/applogin', { debt_payoff: '1', premium: '1' }, 'signup'],
  ['/applogin', { premium: '1' }, 'login'],
  ['/applogin', { tab: 'light' }, 'signup'],
  ['/applogin', {}, 'login'],
  ['/join', {}, 'signup'],
  ['/join/login', { plantype: 'premium' }, 'login'],
] as const)('%s with %j opens the form "%s"', (path, query, form) => expect(formOf(path, query)).toBe(form));

it.each([
  [{ nt_redirect_to: '/upgrade?a=1' }, { redirect: '/upgrade?a=1' }],
  [{ nt_redirect_to: '/settings' }, {}],
  [
    { redirect_to: '/settings/buy', credit_builder_full_reg: '1', from: 'credit-builder-app' },
    { redirect: '/settings/buy', credit_builder_full_reg: true, from: 'credit-builder-app' },
  ],
  [
    { tab: 'light', nt_redirect_to: '/profile/x', from: 'review', content_type: 'content', key: 'k' },
    { light_signup: true, redirect: '/profile/x', content_type: 'content', key: 'k' },
  ],
  [
    { tab: 'light', from: 'review', content_type: 'review' },
    { light_signup: true, from: 'review', content_type: 'review' },
  ],
  [{ plantype: 'gold' }, {}],
])('of %j a new member goes on with %j', (query, data) => {
  const always = { signup_em: 'a@b.test', from_prequal_signup: false, plantype: null };
  expect(signUpData(query, 'a@b.test')).toEqual({ ...always, ...data });
});
