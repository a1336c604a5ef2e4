/*
 * Covers how typed identity details become a request and which message each faulty part of an
 * address gets. One complete set of input is shared by the request tests, which copy it with
 * changes.
 */
import { expect, it } from 'vitest';
import { emptyIdentity, identityParams, validateAddress } from './identity';

/**
 * The lower-case values show what is converted: the state becomes NY, while the apartment stays
 * 4b.
 */
const typed = {
  ...emptyIdentity,
  first_name: 'Uma',
  last_name: 'Reyes',
  birthday: '04/12/1988',
  ssn1: '987654320',
  street: '12 Elm St',
  aptno: '4b',
  city: 'Albany',
  zip: '12207',
  state: 'ny',
};

it('sends the current address, without an empty apartment number', () => {
  expect(identityParams(typed, {})).toEqual({
    first_name: 'Uma',
    last_name: 'Reyes',
    birthday: '04121988',
    ssn: '987654320',
    street: '12 ELM ST',
    aptno: '4b',
    city: 'ALBANY',
    zip: '12207',
    state: 'NY',
  });
  // No second apartment is given, so the request has none: the former 4b must not end up with the
  // new street. The city keeps its spelling, unlike ALBANY above.
  const moved = { ...typed, moved: true, street2: '1 Quay', city2: 'Troy', zip2: '12180', state2: 'ny' };
  expect(identityParams(moved, { addr_bypass: true }, 'mark')).toEqual({
    first_name: 'Uma',
    last_name: 'Reyes',
    birthday: '04121988',
    ssn: '987654320',
    street: '1 QUAY',
    city: 'Troy',
    zip: '12180',
    state: 'NY',
    bb: 'mark',
    addrbypass: true,
  });
});

it('sends two letters for a state and five digits for a zip code', () =>
  expect(identityParams({ ...typed, state: 'New York', zip: '12207-1234' }, {})).toMatchObject({
    state: 'NY',
    zip: '12207',
  }));

// Values are normalised before the pattern is applied: 12207-1234 is tested as 12207, and two
// spaces count as empty. A field without a rule, such as county, has no error.
it.each([
  ['', 'zip', 'Please enter a zip code'],
  ['1220', 'zip', 'Please enter your 5 digit zip code'],
  ['12207', 'zip', ''],
  ['12207-1234', 'zip', ''],
  ['new york', 'state', ''],
  ['ny', 'state', ''],
  ['XX', 'state', 'Please enter a correct state'],
  ['  ', 'street', 'Please enter a street address'],
  ['', 'county', ''],
])('says of "%s" as %s: "%s"', (value, field, message) =>
  expect(validateAddress(value, field)).toEqual({ error: Boolean(message), message }),
);
