import type { HoldingRecord } from '../../../contract/holdings.ts';
import { API } from '../api/api';
import { onForget } from '../core/forget';
import { revision } from '../core/revision';
import { DataModule } from './data-module';

interface Holdings {
  holdings: HoldingRecord[];
}

/** The part of the shared transactions service that this module needs. */
interface TransactionsData {
  SetHoldings(found: Holdings): void;
  ClearHoldings(): void;
  GetApiExtra(): { sess: boolean };
  LoadAutoSuggestions(): Promise<void>;
}

let service: TransactionsData | undefined;
/** The holdings that the transactions service received last. */
let given: Holdings | undefined;
/** The last time that the data for adding a transaction was loaded, with the `revision` of that moment. */
let prepared: { done: Promise<void>; as_of: string } | undefined;
onForget(() => (given = prepared = undefined));

/** The only source of holdings. It also passes them to the transactions service, which looks them up by id. */
export async function GetHoldingsData(reload = false, transactionsService = service): Promise<Holdings> {
  if (reload) DataModule.Remove('response:/investment-holdings');
  const found = await DataModule.ResponseAsk('investment-holdings', () =>
    API.fetchV3({ method: 'GET', action: 'investments/holdings', retry: 1, silent: true }),
  );
  service = transactionsService;
  // Only new holdings are passed on, because the listeners may call this function again.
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

/**
 * Loads the data for adding a transaction, and again after something has changed. Without a session or an access token,
 * there is nothing to load.
 */
export async function GetTransactionDataExpiredSession(
  transactionsService: TransactionsData,
  no_session: boolean,
): Promise<void> {
  if (no_session && transactionsService.GetApiExtra().sess) return;
  const as_of = revision();
  if (prepared?.as_of !== as_of) prepared = { done: transactionsService.LoadAutoSuggestions(), as_of };
  await prepared.done;
}

export const ClearTransactionsData = (): void => void (prepared = undefined);
