/*
 * Checks which addresses contain a profile's id and which give ''.
 */
import { expect, it } from 'vitest';
import { profileId } from './profile-guard';

// Leading zeros are dropped, and the final "i" is required.
it.each([
  ['/profile/harbor-bank-5301i', '5301'],
  ['/profile/5301i?p=2#reviews', '5301'],
  ['/profile/bi/harbor-bank-5301i/', '5301'],
  ['/profile/24-7-bank-9i', '9'],
  ['/profile/acme-0042i', '42'],
  ['/profile/xx/123i', ''],
  ['/profile/leo', ''],
  ['/profile/5301', ''],
])('%s is the profile %j', (address, id) => expect(profileId(address)).toBe(id));
