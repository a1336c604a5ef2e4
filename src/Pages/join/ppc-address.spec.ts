import { expect, it } from 'vitest';
import { ppcAddress } from './ppc-address';

it.each([
  ['', 'leo', false, '/profile/leo'],
  ['', '', false, '/'],
  ['/profile/x?f=a', 'leo', false, '/profile/x?f=a'],
  ['', 'leo', true, '/homepage?back_link=homepage'],
  ['/profile/x?f=a#reviews', 'leo', true, '/profile/x?f=a&back_link=homepage#reviews'],
])('from "%s", as "%s", in the phone app: %s goes to %s', (redirect_to, name, native, address) =>
  expect(ppcAddress(redirect_to, name, native)).toBe(address),
);
