import { expect, it } from 'vitest';
import { componentAddress, type ComponentName } from './components';

it.each<[ComponentName, string | null, string]>([
  ['credit', 'lifeInsuranceScore', '/quillmark/credit'],
  ['emergency', null, '/quillmark/emergency'],
  ['emergency', 'lifeInsuranceScore', '/quillmark/emergency/life-insurance?transition=true'],
  ['emergency', 'my-estatePlanningScore-2', '/quillmark/emergency/estate-planning?transition=true'],
  ['emergency', 'another', '/quillmark/emergency?transition=true'],
])('leads from "%s" with %s missing to %s', (name, missing, address) =>
  expect(componentAddress(name, missing)).toBe(address),
);
