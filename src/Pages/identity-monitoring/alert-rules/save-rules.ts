import type { AlertKind, AlertRules } from '../../../../contract/monitoring.ts';
import { API } from '../../../shared/api/api';
import type { Once } from '../../../shared/change/change';

/** Saves the rules and returns them as the service stored them. Rejects if the service refuses them. */
export const saveRules = async (alertType: AlertKind, rules: AlertRules, once: Once): Promise<AlertRules> =>
  (await API.fetch({ data: { action: 'save-alert-rules', alertType, rules }, silent: true, ...once })).rules;
