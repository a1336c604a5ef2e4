/*
 * Builds the box for one record whose texts contain markup, and checks the resulting DOM.
 */
import { expect, it } from 'vitest';
import type { InstitutionRecord } from '../../../contract/institutions.ts';
import { infoWindow } from './info-window';

it('a marker shows its institution, and scripts in the data are removed', () => {
  const record = { name: 'A &amp; B<img src=x onerror=alert(1)>', address: '1 Quay<br>Albany', phone: '5185550101' };
  const box = infoWindow(record as InstitutionRecord);
  // A line break adds nothing to textContent, so Quay and Albany run together.
  expect(box.textContent).toBe('A & B1 QuayAlbany(518) 555-0101');
  expect(box.querySelector('[onerror]')).toBeNull();
  expect(box.querySelector('a')?.getAttribute('href')).toBe('tel:5185550101');
});
