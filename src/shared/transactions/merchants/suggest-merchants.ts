/*
 * Both the term and the names go through `normalized` before the substring test, and matches keep
 * the service's order until the cut at five.
 */
import { normalized } from '../../../../contract/names.ts';
import type { TransactionsService } from '../../money/transactions-service';

const most_suggestions = 5;

/** Merchants whose name contains what was typed. */
export const suggestMerchants = (service: TransactionsService, term: string): string[] =>
  service
    .GetMerchantNames()
    .filter((name) => normalized(name).includes(normalized(term)))
    .slice(0, most_suggestions);
