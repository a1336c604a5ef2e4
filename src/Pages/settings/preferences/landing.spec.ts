/*
 * Checks how landing page choices are turned into stored names and back, and how the member's own
 * dashboards are listed.
 */
import { expect, it } from 'vitest';
import { landingChoice, landingKey, ownDashboards } from './landing';

/**
 * 'Investing' is stored under a different name, and 'Budget' is a page, so a dashboard of that
 * name needs its prefix.
 */
const known = {
  dashboards: ['Main', 'Investing'],
  dashboardsMap: { Main: 'Main', Investing: 'INVESTMENTS' },
  walletpages: ['Budget', 'Credit Report'],
};

it.each([
  ['Dashboard - Main', 'Main'],
  ['Dashboard - Investing', 'INVESTMENTS'],
  ['Dashboard - Travel Plans', 'user_Travel_Plans'],
  ['Credit Report', 'Credit Report'],
  ['Dashboard - Budget', 'user_Budget'],
])('"%s" is stored as "%s", and shows again', (choice, key) => {
  expect(landingKey(choice, known)).toBe(key);
  expect(landingChoice(key, known)).toBe(choice);
});

// 'constructor' exists on every plain object, so a lookup without an own-property check would find
// it.
it('treats an unknown name as a dashboard', () => {
  expect(landingKey('Old Trips', known)).toBe('user_Old_Trips');
  expect(landingKey('constructor', known)).toBe('user_constructor');
});

// Uppercase sorts before lowercase, and answers that aren't lists fall back to the stored names.
it.each([
  [['user_Main', 'user_Travel', 'default_INVESTMENTS'].map((dashboardName) => ({ dashboardName })), ['user_Travel']],
  [['user_b', 'user_A'].map((dashboardName) => ({ dashboardName })), ['user_A', 'user_b']],
  [{ error: true }, ['user_Kept', 'user_Main']],
  [null, ['user_Kept', 'user_Main']],
])('own dashboards of %j: %j', (answer, names) => {
  expect(ownDashboards(answer, ['user_Main', 'user_Kept'])).toEqual(names);
});
