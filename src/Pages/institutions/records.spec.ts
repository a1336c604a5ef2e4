import { expect, it } from 'vitest';
import type { InstitutionRecord } from '../../../contract/institutions.ts';
import { withNearby, withoutMarkers } from './records';

const record = { id: 7, address: '1 Quay Street', description: '' } as InstitutionRecord;
const near = { id: 7, nearby: 'Troy, NY', distance: '2 miles', distanceUrl: 'https://maps.example' };

it.each([
  ['below its address', {}, near, '1 Quay Street<br>Nearby: Troy, NY'],
  ['below the longer one', { address_detail: 'Head office' }, near, 'Head office<br>Nearby: Troy, NY'],
  ['for an older one', { address: 'A<br>Nearby: $& Boston' }, near, 'A<br>Nearby: Troy, NY'],
  ['unless it is the address', {}, { ...near, nearby: '' }, '1 Quay Street'],
])('adds the closest branch %s', (_, more, branch, expected) => {
  const [shown] = withNearby([{ ...record, ...more }], [branch]);
  expect([shown?.address_branch_details, shown?.distance]).toEqual([expected, '2 miles']);
});

it('records without a nearby branch or without an address stay the same', () => {
  const without = { ...record, address: undefined };
  expect(withNearby([without, { ...record, id: 8 }], [near])).toEqual([without, { ...record, id: 8 }]);
});

it('removes only the first marker of each kind', () => {
  const description = 'a[chop]b[mobilechop]c[chop]';
  expect(withoutMarkers({ ...record, description }).description).toBe('abc[chop]');
});
