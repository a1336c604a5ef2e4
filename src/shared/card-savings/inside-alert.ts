/*
 * Fetches the content of one savings alert and drops the recommendations that can't be shown. The
 * alert arrives as JSON text in appMessage.body; fetchAlertData parses it and hands it to
 * withCards, which reports gaps in the data.
 */
import type { SavingsAlertContent } from '../../../contract/card-savings.ts';
import { API } from '../api/api';
import { captureMessage } from '../core/report';
import { accepted } from '../data/data-module';

/** Everything that an alert is calculated from; null if the alert no longer applies. */
export async function fetchAlertData(AlertUUID: string): Promise<SavingsAlertContent | null> {
  const Request = { AlertUUID, AlertType: 'CreditCardSavings' } as const;
  const { appMessage } = accepted(
    await API.fetch({ data: { action: 'get_inside_alert', Request }, retry: 1, silent: true, events: false }),
  );
  return appMessage ? withCards(JSON.parse(appMessage.body) as SavingsAlertContent) : null;
}

/** Leaves out cards without data. An alert without any cards isn't shown. */
export function withCards(alert: SavingsAlertContent): SavingsAlertContent | null {
  // The parsed JSON is only cast to its type, so the list may be missing or not be an array at
  // all.
  if (!Array.isArray(alert.recommendations) || !alert.recommendations.length) {
    captureMessage('Savings details alert is missing appMessage.body.recommendations or its empty');
    return null;
  }
  const recommendations = alert.recommendations.filter(isWhole);
  // One report for each alert, however many cards were dropped.
  if (recommendations.length < alert.recommendations.length)
    captureMessage('Savings details alert is missing creditCardData for one of the recommended cards');
  // A copy, so the alert that was passed in keeps its full list.
  return { ...alert, recommendations };
}

const isWhole = ({ recommendedCard }: { recommendedCard?: { creditCardData?: object } }): boolean =>
  Boolean(recommendedCard?.creditCardData);
