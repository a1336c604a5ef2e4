import type { CreditAccountPage } from '../../../../contract/credit-builder.ts';
import { API } from '../../../shared/api/api';
import { DataModule } from '../../../shared/data/data-module';

/** The credit account as its pages show it, held until one of them changes it. */
export const GetCreditAccountMainPageData = (): Promise<CreditAccountPage> =>
  DataModule.ResponseAsk('credit-account-main-page', () =>
    API.fetchV3({ method: 'GET', action: 'creditaccount/main-page', retry: 1, silent: true }),
  );

/** After whatever changes the account. */
export const ClearCreditAccountMainPageData = (): void => DataModule.Remove('response:/credit-account-main-page');
