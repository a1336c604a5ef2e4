import type { AlertRules } from '../../../../contract/monitoring.ts';
import { API } from '../../../shared/api/api';
import { accepted } from '../../../shared/data/data-module';

/** Saves the rules and returns them as the service stored them. Rejects if the service refuses them. */
export const saveRules = async (alertType: string, rules: AlertRules): Promise<AlertRules> =>
  accepted(await API.fetch({ data: { action: 'save-alert-rules', alertType, rules }, silent: true, events: false }))
    .rules;
