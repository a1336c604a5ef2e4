/*
 * Builds the table of joining and recovery screens, one row for each address, all of the kind
 * 'step'. A row holds a function instead of the page itself, so the code of a screen is imported
 * only when its load is called. Several addresses can share one module, as email, add-email and
 * emailchange do.
 */
import type { PageRow } from '../../shared/page/area';

/** The address of each screen ends with its name. */
const screen = (name: string, title: string, load: PageRow['load']): PageRow => ({
  path: `join/${name}`,
  title,
  kind: 'step',
  load,
});

/**
 * The names are also used as plain strings elsewhere: the identity guard redirects to
 * '/join/lostpass', and the identity page compares with 'phone', 'emailchange' and 'resetphone'.
 * Renaming a row means changing those too. The name and the file are independent: 'resetphone'
 * gives the path 'join/resetphone' but loads './login/resetphone'.
 */
export const routes: PageRow[] = [
  screen('name', 'Your name', () => import('./name')),
  screen('address', 'Your address', () => import('./address')),
  screen('birthday', 'Your birthday', () => import('./birthday')),
  screen('income', 'Your income', () => import('./income')),
  screen('ccu', 'Your card', () => import('./ccu')),
  screen('addtld', 'A few details', () => import('./addtld')),
  screen('addtlq', 'More info', () => import('./addtlq')),
  screen('noreport', 'More info', () => import('./addtlq')),
  screen('authques', 'Questions about you', () => import('./authques')),
  screen('email', 'Your email', () => import('./email')),
  screen('add-email', 'Your email', () => import('./email')),
  screen('emailchange', 'Your new email', () => import('./email')),
  screen('emailverify', 'Check your email', () => import('./emailverify')),
  screen('notice', 'Please note', () => import('./notice')),
  screen('incorrect', 'Account locked', () => import('./incorrect')),
  screen('password', 'Your password', () => import('./password')),
  screen('phone', 'Your phone', () => import('./phone')),
  screen('lostemail', 'Your phone', () => import('./phone')),
  screen('phoneblocked', 'Your phone', () => import('./phoneblocked')),
  screen('phoneverify', 'Check your phone', () => import('./phoneverify')),
  screen('ssn', 'Social Security number', () => import('./ssn')),
  screen('security-check', 'One quick check', () => import('./security-check')),
  screen('reverify', 'Verify your information', () => import('./reverify')),
  screen('revalidate', 'Verify your information', () => import('./revalidate')),
  screen('ppc', 'Your profile', () => import('./ppc')),
  screen('loginverify', 'Check your phone', () => import('./login/login-verify')),
  screen('lostpass', 'Reset password', () => import('./lost-password')),
  screen('resetphone', 'Your new phone', () => import('./login/resetphone')),
  screen('verify-identity', 'Confirm your identity', () => import('./verify-identity')),
];
