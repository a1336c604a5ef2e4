import type { CreditAccountPage } from '../../../../contract/credit-builder.ts';
import { API } from '../../../shared/api/api';
import { events } from '../../../shared/core/events';
import { DataModule } from '../../../shared/data/data-module';
import { AppContainer } from '../../../shared/overlay/modal-dialog';

/** The data of the credit account. It is held until something changes. */
export const GetCreditAccountMainPageData = (): Promise<CreditAccountPage> =>
  DataModule.ResponseAsk('credit-account-main-page', () =>
    API.fetchV3({ method: 'GET', action: 'creditaccount/main-page', retry: 1, silent: true }),
  );

export const ClearCreditAccountMainPageData = (): void => DataModule.Remove('response:/credit-account-main-page');

/** Loads the page's data again after a payment or a change to the linked accounts, and scrolls to the top. */
export async function loadFromTop(dataRetry: () => Promise<void>): Promise<void> {
  events.emit('$page:vlm:transition', true);
  try {
    await dataRetry();
    AppContainer()?.scrollTo({ top: 0 });
  } finally {
    events.emit('$page:vlm:transition', false);
  }
}
