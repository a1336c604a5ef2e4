/*
 * Turns typed text into entries for the search box, using the names that the service holds. A list
 * of investments gets every matching symbol, while other lists get a short mix of categories,
 * accounts, labels and merchants.
 */
import { comparable, searchWords } from '../../../../contract/names.ts';
import type { TransactionsService } from '../../../shared/money/transactions-service';
import type { SearchSuggestion } from './filter-rules';

/** More suggestions would cover the list below. */
const most = 5;

/** Accounts, categories, merchants and labels that match the typed text. */
export function suggestionsFor(service: TransactionsService, term: string, invested = false): SearchSuggestion[] {
  const words = searchWords(term);
  // Each word may be anywhere in the name, in any order. Without any words, everything fits.
  const fits = ({ text }: SearchSuggestion): boolean => words.every((word) => comparable(text).includes(word));
  if (invested)
    return service
      .GetHoldingSymbols()
      .map((text): SearchSuggestion => ({ type: 'symbol', text, id: text }))
      .filter(fits);
  const accounts = service.GetAccounts().filter(({ hasTransaction }) => hasTransaction);
  const categories = Object.values(service.GetCategories(true)).flat();
  const all: SearchSuggestion[] = [
    ...categories.map(([text, id]): SearchSuggestion => ({ type: 'category', text, id: String(id) })),
    ...accounts.map(({ name, id }): SearchSuggestion => ({ type: 'account', text: name, id })),
    ...service.GetLabels().map(({ labelText }): SearchSuggestion => ({ type: 'label', text: labelText })),
    ...service.GetMerchantNames().map((text): SearchSuggestion => ({ type: 'merchant', text })),
  ];
  // Only the first typed word counts here.
  const begins = ({ text }: SearchSuggestion): boolean => comparable(text).startsWith(words[0] ?? '');
  // The sort is stable, so within both halves categories stay ahead of accounts, labels and
  // merchants. The cut comes last, or better matches could be lost.
  return all
    .filter(fits)
    .sort((a, b) => Number(begins(b)) - Number(begins(a)))
    .slice(0, most);
}
