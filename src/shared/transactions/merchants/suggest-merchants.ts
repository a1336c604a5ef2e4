import { comparable } from '../../../../contract/names.ts';
import type { TransactionsService } from '../../money/transactions-service';

const most_suggestions = 5;

/** Merchants whose name contains what was typed. */
export const suggestMerchants = (service: TransactionsService, term: string): string[] =>
  service
    .GetMerchantNames()
    .filter((name) => comparable(name).includes(comparable(term)))
    .slice(0, most_suggestions);
