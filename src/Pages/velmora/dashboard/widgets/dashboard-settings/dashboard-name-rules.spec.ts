/*
 * Checks the error messages for a dashboard's name and the form in which it is stored.
 */
import { expect, it } from 'vitest';
import { storedDashboardName } from '../../../../../shared/util/dashboard-name';
import { dashboardNameProblem } from './dashboard-name-rules';

// Spaces around a name count towards its length, so one more turns 14 signs into 15. A no-break
// space matches the underscore of the stored name.
it.each([
  ['', 'Name field required'],
  ['\u00a0 ', 'Name field required'],
  ['Fourteen signs', ''],
  ['Fourteen signs ', 'Name field must be less than 15 characters'],
  ['My_travel', 'Name field is invalid'],
  ['Café', 'Name field is invalid'],
  [' MAIN ', 'A dashboard with this name already exists'],
  ['Travel\u00a0plans', 'A dashboard with this name already exists'],
  ['Trips', ''],
])('"%s": %s', (name, problem) => expect(dashboardNameProblem(name, ['user_Travel_Plans'])).toBe(problem));

it('accepts an unchanged name that has been reserved since', () =>
  expect(dashboardNameProblem('Spending', [], 'user_Spending')).toBe(''));

// Two inner spaces become two underscores; they aren't merged.
it('stores spaces within a name, but not around it', () =>
  expect(storedDashboardName('  My  new trip ')).toBe('user_My__new_trip'));
