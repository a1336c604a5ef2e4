import type { SavingsAlertContent } from '../../../contract/card-savings.ts';
import { API } from '../api/api';
import { accepted } from '../data/data-module';

/** All that an alert is worked out from. null: it is no longer true. */
export async function fetchAlertData(AlertUUID: string): Promise<SavingsAlertContent | null> {
  const Request = { AlertUUID, AlertType: 'CreditCardSavings' } as const;
  const { appMessage } = accepted(
    await API.fetch({ data: { action: 'get_inside_alert', Request }, retry: 1, silent: true, events: false }),
  );
  return appMessage ? (JSON.parse(appMessage.body) as SavingsAlertContent) : null;
}
