import type { CreditAccountPage } from '../../../../contract/credit-builder.ts';
import { ClearBankAccounts } from '../../../shared/accounts/linking/bank-accounts';
import { API } from '../../../shared/api/api';
import { events } from '../../../shared/core/events';
import { DataModule } from '../../../shared/data/data-module';
import { ClearQMData } from '../../../shared/data/quillmark-data';
import { TuReportClear } from '../../../shared/data/report-data';
import { AppContainer } from '../../../shared/overlay/modal-dialog';

/** The credit account as its pages show it, held until one of them changes it. */
export const GetCreditAccountMainPageData = (): Promise<CreditAccountPage> =>
  DataModule.ResponseAsk('credit-account-main-page', () =>
    API.fetchV3({ method: 'GET', action: 'creditaccount/main-page', retry: 1, silent: true }),
  );

/** After whatever changes the account. */
export const ClearCreditAccountMainPageData = (): void => DataModule.Remove('response:/credit-account-main-page');

/** After a payment, or a change of the linked accounts: the page stays, and shows from its top what is new. */
export async function Renew(dataRetry: () => Promise<void>): Promise<void> {
  ClearQMData();
  TuReportClear();
  ClearBankAccounts();
  ClearCreditAccountMainPageData();
  events.emit('$page:vlm:transition', true);
  try {
    await dataRetry();
    AppContainer()?.scrollTo({ top: 0 });
  } finally {
    events.emit('$page:vlm:transition', false);
  }
}
