import type { PageRow } from '../../shared/page/area';
import type { modules } from './modules';

type Path = keyof typeof modules;

/** The address of each screen ends with its name. */
const screen = (name: string, title: string, module = name): PageRow<Path> => ({
  path: `join/${name}`,
  title,
  kind: 'step',
  module: `modules:/Pages/join/${module}` as Path,
});

export const routes: PageRow<Path>[] = [
  screen('name', 'Your name'),
  screen('address', 'Your address'),
  screen('birthday', 'Your birthday'),
  screen('income', 'Your income'),
  screen('ccu', 'Your card'),
  screen('addtld', 'A few details'),
  screen('addtlq', 'More info'),
  screen('noreport', 'More info'),
  screen('authques', 'Questions about you'),
  screen('email', 'Your email'),
  screen('add-email', 'Your email', 'email'),
  screen('emailchange', 'Your new email', 'email'),
  screen('emailverify', 'Check your email'),
  screen('notice', 'Please note'),
  screen('incorrect', 'Account locked'),
  screen('password', 'Your password'),
  screen('phone', 'Your phone'),
  screen('lostemail', 'Your phone', 'phone'),
  screen('phoneblocked', 'Your phone'),
  screen('phoneverify', 'Check your phone'),
  screen('ssn', 'Social Security number'),
  screen('security-check', 'One quick check'),
  screen('reverify', 'Verify your information'),
  screen('revalidate', 'Verify your information'),
  screen('ppc', 'Your profile'),
  screen('loginverify', 'Check your phone', 'login/login-verify'),
  screen('lostpass', 'Reset password', 'lost-password'),
  screen('resetphone', 'Your new phone', 'login/resetphone'),
  screen('verify-identity', 'Confirm your identity'),
];
