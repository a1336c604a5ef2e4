import thumbs_down from '@phosphor-icons/core/regular/thumbs-down.svg';
import thumbs_up from '@phosphor-icons/core/regular/thumbs-up.svg';
import either from '@phosphor-icons/core/regular/info.svg';
import {
  type ScoreChange,
  type ScoreComparison,
  type ScoreUnit,
  unitText,
} from '../../../../contract/score-changes.ts';
import { API } from '../../../shared/api/api';
import { DataModule } from '../../../shared/data/data-module';
import { compareDates, DateToText, dayOf, sameMonth } from '../../../shared/util/dates';
import { cents, formatTotal } from '../../../shared/util/money';

/** The days of two reports, as "2026/12/21". A day is empty if none was chosen. */
export interface Dates {
  from: string;
  to: string;
}

export const slashed = (date: Date): string => dayOf(date).replaceAll('-', '/');
export const isThisMonth = (date: string): boolean => sameMonth(date, slashed(new Date()));

/** Without both dates, this compares the newest report with the one before. */
export const GetScoreChanges = ({ from, to }: Dates): Promise<ScoreComparison> => {
  const dates = from && to ? { dateFrom: from, dateTo: to, latestReport: isThisMonth(to) } : {};
  return DataModule.ResponseAsk(`score-changes:/${from && to && `${from}-${to}`}`, () =>
    API.fetch({ data: { action: 'get-score-changes', ...dates }, retry: 1, silent: true }),
  );
};

// Months to choose from

export interface Month {
  text: string;
  date: string;
}

const monthOf = (date: string): Month => ({ text: DateToText(date, { shortM: true, noDate: true }), date });

/** The months that can be chosen on each side, the newest first. */
export function monthsFor(history: readonly string[], today: Date): Record<keyof Dates, Month[]> {
  const last = monthOf(slashed(new Date(today.getFullYear(), today.getMonth() - 1, 1)));
  const newest = { text: 'Latest Report', date: slashed(today) };
  const older = history.slice(0, -1).filter((date) => !sameMonth(date, newest.date));
  const sorted = (months: Month[]): Month[] => months.toSorted((a, b) => compareDates(b.date, a.date));
  return {
    from: sorted([last, ...older.filter((date) => !sameMonth(date, last.date)).map(monthOf)]),
    to: sorted([newest, ...older.map(monthOf)]),
  };
}

/**
 * Corrects the dates after one of them was chosen, so that the earlier report stays on the left. A date that no longer
 * fits becomes empty.
 */
export function settled(side: keyof Dates, { from, to }: Dates, months: Record<keyof Dates, Month[]>): Dates {
  if (from < to || !from || !to) return { from, to };
  const place = (list: Month[], date: string): number => list.findIndex((month) => month.date === date);
  if (from === to) return side === 'from' ? { from, to: '' } : { from: '', to };
  if (side === 'from') return { from, to: months.to[place(months.to, from) - 1]?.date ?? '' };
  const at = place(months.from, to);
  return { from: (at >= 0 && months.from[at + 1]?.date) || '', to };
}

// Rows

export interface ChangeRow {
  id: string;
  title: string;
  impact: string;
  cls: 'qf-good' | 'qf-bad' | 'qf-muted';
  /** null when the size of the change means nothing. */
  value: string | null;
  dateValue: string;
  todayValue: string;
  tip: string;
  haslink: boolean;
  /** What screen readers say instead of the row. */
  label: string;
}

export const formatValue = (value: number | null, unit: ScoreUnit): string =>
  unitText(value, unit, (dollars) => formatTotal(cents(dollars)));

const neutraltip = 'This variable could have either a positive or negative effect on your overall credit score.';

const impacts = {
  Up: { impact: thumbs_up, cls: 'qf-good', spoken: 'Positive impact. ' },
  Down: { impact: thumbs_down, cls: 'qf-bad', spoken: 'Negative impact. ' },
  Neutral: { impact: either, cls: 'qf-muted', spoken: '' },
} as const;
export const impactOf = (arrow: ScoreChange['arrow']) => impacts[arrow] ?? impacts.Up;

/** `dates` are in the form in which they are read aloud. */
export function ParseChange(record: ScoreChange, key: string, dates: Dates): ChangeRow {
  const { label: title, arrow, delta, uom, tip } = record;
  const { impact, cls, spoken } = impactOf(arrow);
  const sign = uom === 'bool' || !delta ? '' : delta > 0 ? '+' : '-';
  const value = key === 'medical_debt' ? null : sign + formatValue(Math.abs(delta), uom);
  const [dateValue, todayValue] = [formatValue(record.valueFrom, uom), formatValue(record.valueTo, uom)];
  const change = value === null ? '' : `Change, ${value}. `;
  const label = `${title.replace('No. ', 'Number ')}. ${spoken}${change}${dates.from}, ${dateValue}. ${dates.to}, ${todayValue}.`;
  return {
    id: key,
    title,
    impact,
    cls,
    value,
    dateValue,
    todayValue,
    tip: arrow === 'Neutral' ? `${tip} ${neutraltip}` : tip,
    haslink: !key.includes('medical_debt'),
    label: label.replace('-$', '$-'),
  };
}

/** Whether the score rose or fell without an explanation. */
export function flagOf({ publishStatus, delta }: ScoreComparison): 'rose' | 'fell' | null {
  const points = delta['vantage_score']?.delta;
  if (publishStatus !== 0 || !points) return null;
  return points > 0 ? 'rose' : 'fell';
}

export const pointsOf = ({ publishStatus, delta }: ScoreComparison): number | null =>
  Number(publishStatus) === 2 ? 0 : (delta['vantage_score']?.delta ?? null);

/** The address of the page that explains a change. */
export const detailsOf = (key: string): string => `/credit-score-changes/${key.replaceAll('_', '-')}`;
