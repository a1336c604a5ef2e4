import { shownDashboardName, storedDashboardName } from '../../../../../shared/util/dashboard-name';

const allowed = /^[\sa-zA-Z\d!-/:=?@[\]|®–—’℠™]+$/u;
const reserved = [
  'main',
  'default',
  'spending',
  'timeline',
  'investments',
  'investing',
  'goals',
  'accounts',
  'quillmark',
  'budget',
  'transactions',
];

/** The error in a dashboard's name; empty if there is none. `taken`: the stored names of the other dashboards. */
export function dashboardNameProblem(name: string, taken: readonly string[], old_name = ''): string {
  if (!name.trim()) return 'Name field required';
  if (!allowed.test(name)) return 'Name field is invalid';
  if (name.length >= 15) return 'Name field must be less than 15 characters';
  const title = name.trim().toLowerCase();
  const renamed = title !== shownDashboardName(old_name).trim().toLowerCase();
  // The stored names are compared, because different spaces are stored as the same character.
  const stored = storedDashboardName(name).toLowerCase();
  const is_taken =
    taken.some((taken_name) => taken_name.toLowerCase() === stored) || (renamed && reserved.includes(title));
  return is_taken ? 'A dashboard with this name already exists' : '';
}
