import gavel from '@phosphor-icons/core/regular/bank.svg';
import missed from '@phosphor-icons/core/regular/calendar-x.svg';
import card from '@phosphor-icons/core/regular/credit-card.svg';
import age from '@phosphor-icons/core/regular/hourglass-medium.svg';
import search from '@phosphor-icons/core/regular/magnifying-glass.svg';
import note from '@phosphor-icons/core/regular/note.svg';
import collection from '@phosphor-icons/core/regular/receipt-x.svg';
import accounts from '@phosphor-icons/core/regular/wallet.svg';
import type { RecordOfChange, ScoreChangeDetails } from '../../../../contract/score-changes.ts';
import { API, HttpFailure } from '../../../shared/api/api';
import { DataModule } from '../../../shared/data/data-module';
import { type Dates, isThisMonth } from './score-changes';

/** The key of a change from its address, where it is written with hyphens. */
export const keyOf = (name: string): string => name.replaceAll('-', '_');

export const GetChangeDetails = async (key: string, { from, to }: Dates): Promise<ScoreChangeDetails> => {
  const dates = { dateFrom: from, dateTo: to };
  const details = await DataModule.ResponseAsk(`score-change:/${key}/${from}-${to}`, () =>
    API.fetch({
      data: {
        action: 'get_credit_score_details',
        varName: key.toUpperCase(),
        latestReport: isThisMonth(to) ? 'true' : 'false',
        ...dates,
      },
      query: dates,
      retry: 1,
      silent: true,
    }),
  );
  // An answer without these has nothing to show.
  if (!details.formattedValueLeft && !details.arrow) throw new HttpFailure(200);
  return details;
};

const pictures: [RegExp, string][] = [
  [/CreditUtilization/, card],
  [/CollectionAccounts/, collection],
  // The bureau uses both spellings.
  [/Inquries|Inquiries/, search],
  [/PublicRecords/, gavel],
  [/AccountAge/, age],
  [/Delinquency/, missed],
  [/RemarkCodes/, note],
];
export const pictureOf = (group: string): string => pictures.find(([form]) => form.test(group))?.[1] ?? accounts;

export interface Cell {
  value: string;
  subvalue: string;
  tip: string;
}

/**
 * Arranges two lists side by side, row by row. An empty list says so in its first row; all other missing cells are
 * blank.
 */
export function pairs(left: RecordOfChange[] = [], right: RecordOfChange[] = []): (Cell | null)[][] {
  const cell = (list: RecordOfChange[], row: number, fallback = ''): Cell | null => {
    const record = list[row];
    if (record)
      return { value: record.accountNameText, subvalue: record.secondLine || fallback, tip: record.tooltip ?? '' };
    return list.length || row ? null : { value: 'None', subvalue: '', tip: '' };
  };
  return Array.from({ length: Math.max(left.length, right.length) }, (_, row) => [
    cell(left, row),
    cell(right, row, left[row]?.secondLine),
  ]);
}
