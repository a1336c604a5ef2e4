import { expect, it } from 'vitest';
import type { SignOnRecord } from '../../../contract/session.ts';
import { setUserDetails } from '../../shared/session/user-session';
import { knownName } from './known-name';

it('keeps the first and the last name apart, however many words they have', () => {
  setUserDetails({ id: 'm1', ufn: 'Ana Maria de la Cruz', first_name: 'Ana Maria' } as SignOnRecord);
  expect(knownName()).toEqual({ first: 'Ana Maria', last: 'de la Cruz' });
});
