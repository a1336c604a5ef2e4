import type { AlertRules } from '../../../../contract/monitoring.ts';
import { API } from '../../../shared/api/api';
import type { Once } from '../../../shared/change/change';
import { accepted } from '../../../shared/data/data-module';

/** Saves the rules and returns them as the service stored them. Rejects if the service refuses them. */
export const saveRules = async (alertType: string, rules: AlertRules, once: Once): Promise<AlertRules> =>
  accepted(await API.fetch({ data: { action: 'save-alert-rules', alertType, rules }, silent: true, ...once })).rules;
