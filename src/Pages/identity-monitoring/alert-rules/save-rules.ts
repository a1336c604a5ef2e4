import type { AlertKind, AlertRules } from '../../../../contract/monitoring.ts';
import { API } from '../../../shared/api/api';
import type { Once } from '../../../shared/change/change';
import { changesIn } from './rules';

export interface EditedRules {
  before: AlertRules;
  rules: AlertRules;
}

/** Saves the changes and returns the rules as the service stored them. Rejects if the service refuses them. */
export async function saveRules(alertType: AlertKind, { before, rules }: EditedRules, once: Once): Promise<AlertRules> {
  const data = { action: 'save-alert-rules', alertType, rules: changesIn(before, rules) } as const;
  return (await API.fetch({ data, silent: true, ...once })).rules;
}
