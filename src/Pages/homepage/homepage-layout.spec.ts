/*
 * Runs swapped on a list of three sections and compares the joined keys.
 */
import { expect, it } from 'vitest';
import { type BoxSection, type SectionKey, swapped } from './homepage-layout';

const section = (key: SectionKey): BoxSection => ({ key, item: [] });
/**
 * 'professionals' is absent here, which makes the second case the one where a partner is missing.
 */
const all = [section('offers'), section('insurance'), section('tools')];

it.each<[SectionKey, SectionKey, string]>([
  ['offers', 'tools', 'tools insurance offers'],
  ['offers', 'professionals', 'offers insurance tools'],
])('%s and %s change places only if both are there', (first, second, order) =>
  expect(
    swapped(all, 'key', first, second)
      .map(({ key }) => key)
      .join(' '),
  ).toBe(order),
);
