/*
 * Describes the filters for the kind of provider, the way of banking and the place of a branch.
 * The institution filter offers mortgage companies only if the starting value contains 'mc', as
 * 'bank,cu,mc' does. Its two credit union choices name each other in `not_with`.
 */
import type { Filter } from '../../shared/listing/filters';

/** Filters for the provider and its location. */

export const institutions = (value: string): Filter => ({
  id: 'pr',
  title: 'Institution',
  kind: 'any',
  value,
  choices: [
    { value: 'bank', text: 'Banks' },
    { value: 'cu', text: 'Credit unions', not_with: 'ecu' },
    { value: 'ecu', text: 'Credit unions you can join', eligible: true, not_with: 'cu' },
    ...(value.includes('mc') ? [{ value: 'mc', text: 'Mortgage companies' }] : []),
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
  // A missing banking value passes too, so lists without that filter can still use this one.
  when: ({ branch }) => branch !== 'online',
};
