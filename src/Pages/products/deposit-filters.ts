/*
 * Describes filters as plain data: a factory for the institution filter, whose caller chooses the
 * selection at the start, and two constants for the way of banking and for a place. The place
 * filter looks at the banking filter's value.
 */
import type { Filter } from '../../shared/listing/filters';

/** Filters that all lists of accounts have. */

export const institutions = (value: string): Filter => ({
  id: 'pr',
  title: 'Institution',
  kind: 'any',
  value,
  choices: [
    { value: 'bank', text: 'Banks' },
    { value: 'cu', text: 'Credit unions', tip: 'You have to become a member first, which most people can.' },
  ],
});

export const branches: Filter = {
  id: 'branch',
  title: 'Banking',
  kind: 'any',
  value: 'online,traditional',
  choices: [
    { value: 'online', text: 'Online banking' },
    { value: 'traditional', text: 'With branches' },
  ],
};

export const location: Filter = {
  id: 'loc',
  title: 'With a Branch Near',
  kind: 'place',
  value: '',
  // Fails for exactly 'online'; 'online,traditional' passes.
  when: ({ branch }) => branch !== 'online',
};
