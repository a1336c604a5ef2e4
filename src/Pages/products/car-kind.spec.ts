/*
 * Checks that purchases send `la` as the amount, that refinancing sends `ra` without a down
 * payment, and that other filters pass through.
 */
import { expect, it } from 'vitest';
import { searchParam } from './car-kind';

it.each([
  [
    { la: '30000', ra: '9000', dp: '0' },
    { amt: '30000', dp: '0' },
  ],
  [{ pt: 'u', ra: '9000' }, { li: 'u' }],
  [
    { pt: 'r', la: '30000', ra: '9000', dp: '0', srt: 'apr' },
    { li: 'r', amt: '9000', srt: 'apr' },
  ],
])('the address %o asks for %o', (address, request) => expect(searchParam(address)).toEqual(request));
