import type { CardRecord } from '../../../contract/cards.ts';
import type { ImprovementAlertRecord, ProgrammeAnswer } from '../../../contract/programme.ts';
import { API } from '../api/api';
import { addressKind } from '../core/address-kind';
import { accepted, DataModule } from '../data/data-module';
import { AppData } from '../http/app-data';
import { validateObject, ValidationLogger } from '../util/validation';

/**
 * What the link in a programme email contains. The token gives access without signing in, so it must never be logged or
 * shown.
 */
export interface TaskLink {
  token?: string;
  threshold?: string;
  email_type?: string;
}

const cache_key = 'quill-stride';

/**
 * The alerts of the programme. The tasks page always loads them again; other pages use those that are already loaded.
 */
export async function EventsFetch(tasks_page = false, link?: TaskLink): Promise<ProgrammeAnswer> {
  const answer = tasks_page
    ? await askForTasks(link)
    : await DataModule.ResponseAsk(cache_key, () =>
        API.fetch({ data: { action: 'get-action-plan-events' }, silent: true }),
      );
  const { creditImprovementAlerts, ccSavingsAlerts } = answer;
  return {
    ...answer,
    creditImprovementAlerts: creditImprovementAlerts.filter(isUsable),
    ccSavingsAlerts: ccSavingsAlerts.filter(isUsable),
  };
}

async function askForTasks({ token, threshold, email_type }: TaskLink = {}): Promise<ProgrammeAnswer> {
  const alertToken = AppData.getKey('apiAlertToken');
  const data = {
    ...(threshold && { thresholdInsertionTsMillis: threshold }),
    ...(email_type && { emailTemplateType: email_type }),
    ...(alertToken && { alertToken }),
  };
  // Both calls only read, so they can be repeated.
  const options = { silent: true, retry: 1 };
  if (!token) return accepted(await API.fetch({ data: { action: 'get-quillstride-pii', ...data }, ...options }));
  const by_token = { action: 'get-quillstride-events', accessToken: token, ...data } as const;
  return accepted(await API.fetch({ data: by_token, needs_session: false, ...options })).response;
}

/** Call this after a change, so that the alerts are loaded again when they are next needed. */
export const EventsClear = (): void => DataModule.Remove(`response:/${cache_key}`);

export const fetchOffers = async (cardIds: string[]): Promise<CardRecord[]> =>
  accepted(await API.fetch({ data: { action: 'get-offer-cards', cardIds }, needs_session: false, silent: true })).cards;

const needed = { alertContent: 'object', alertTitle: 'text', uuid: 'text', alertType: 'text' } as const;

/** Whether the alert has all data that a card needs, and leads to a page that exists. */
export function isUsable(alert: ImprovementAlertRecord): boolean {
  const failures = validateObject(alert, needed);
  ValidationLogger(failures);
  const reports = alert.alertType === 'reportRent6Months' || alert.alertType === 'reportUtility6Months';
  return !failures.length && (!reports || addressKind('/credit-builder') === 'page');
}

/** Suggestions for a better score. Pages also show other things, so a failure just leaves the list empty. */
export const SuggestionsFetch = (): Promise<ImprovementAlertRecord[]> =>
  EventsFetch().then(
    ({ creditImprovementAlerts }) => creditImprovementAlerts,
    () => [],
  );
