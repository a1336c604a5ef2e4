import type { HoldingRecord } from '../../../contract/holdings.ts';
import { API } from '../api/api';
import { onForget } from '../core/forget';
import { DataModule } from './data-module';

interface Holdings {
  holdings: HoldingRecord[];
}

/** What is needed here of the transactions data service, the one that all share. */
interface TransactionsData {
  SetHoldings(found: Holdings): void;
  ClearHoldings(): void;
  GetApiExtra(): { sess: boolean };
  LoadAutoSuggestions(): Promise<void>;
}

let service: TransactionsData | undefined;
/** What the service was given last. */
let given: Holdings | undefined;
let prepared: Promise<void> | undefined;
onForget(() => (given = prepared = undefined));

/** The one source of holdings. The transactions data service gets them too, for its look-ups. */
export async function GetHoldingsData(reload = false, transactionsService = service): Promise<Holdings> {
  if (reload) DataModule.Remove('response:/investment-holdings');
  const found = await DataModule.ResponseAsk('investment-holdings', () =>
    API.fetchV3({ method: 'GET', action: 'investments/holdings', retry: 1, silent: true }),
  );
  service = transactionsService;
  // Only what is new: who hears of it may ask here again.
  if (service && given !== found) {
    given = found;
    service.SetHoldings(found);
  }
  return found;
}

export function ClearHoldingsData(): void {
  DataModule.Remove('response:/investment-holdings');
  given = undefined;
  service?.ClearHoldings();
}

/** Loads what adding a transaction needs, once. Who has neither a session nor an access token has nothing to load. */
export async function GetTransactionDataExpiredSession(
  transactionsService: TransactionsData,
  no_session: boolean,
): Promise<void> {
  if (no_session && transactionsService.GetApiExtra().sess) return;
  prepared ??= transactionsService.LoadAutoSuggestions();
  await prepared;
}

export const ClearTransactionsData = (): void => void (prepared = undefined);
