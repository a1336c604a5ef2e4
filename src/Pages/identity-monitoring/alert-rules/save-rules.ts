import type { AlertRules } from '../../../../contract/monitoring.ts';
import { API } from '../../../shared/api/api';
import { accepted } from '../../../shared/data/data-module';

/** What holds from now on. Rejects when the service refuses. */
export const saveRules = async (alertType: string, rules: AlertRules): Promise<AlertRules> =>
  accepted(await API.fetch({ data: { action: 'save-alert-rules', alertType, rules }, silent: true, events: false }))
    .rules;
