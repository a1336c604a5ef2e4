/*
 * Compares the contract's reading list with the registered rights; the bare import of the handlers
 * fills the registry first.
 */
import { expect, test } from '@playwright/test';
import { reading } from '../../contract/reading.ts';
import { find } from './registry.ts';
import '../handlers/index.ts';

test('no call that the service takes for a change is listed as reading', () => {
  // This one only sends a code.
  expect(reading.filter((name) => find(name)?.by === 'editor')).toEqual(['send_verification_code']);
});
