import {
  BudgetingModeOptions,
  defaultReportFilter,
  DisplayColumnsOptions,
  PeriodOptions,
  type ReportFilter,
} from './_reports_utils';

/** As "YYYY-MM-DD". */
export interface DateRange {
  startDate: string | null;
  endDate: string | null;
}

/** What is wrong with the dates of a custom period; empty as long as one of them is missing. */
export function rangeProblem({ startDate, endDate }: DateRange, today: string): string {
  const dates = [startDate, endDate].filter((date) => date !== null);
  if (dates.some((date) => date > today)) return 'Choose dates up to today.';
  if (dates.some((date) => date < '2000')) return 'Choose dates from 2000 on.';
  const [from = '', to = from] = dates;
  return from > to ? 'The first date has to be before the last.' : '';
}

/** A copy of the filter that can be changed. `usual` replaces a custom period without both dates. */
export function startFilter(current: ReportFilter, usual = defaultReportFilter.period): ReportFilter {
  const filter = structuredClone(current);
  const { period, startDate, endDate } = filter;
  if (period !== 'CUSTOM_PERIOD' || (startDate && endDate)) return filter;
  return { ...filter, period: usual, startDate: null, endDate: null };
}

/** Adds or removes a label. "all" removes every label. */
export function withLabel(labels: readonly string[], id: string, on: boolean): string[] {
  const others = labels.filter((label) => label !== id);
  if (!on) return others;
  return id === 'all' ? [] : [...others, id];
}

/** The text of a filter; empty if it has its default value. */
export function tagText(filter: ReportFilter, name: keyof ReportFilter): string {
  if (name === 'labels') {
    const [first = '', ...others] = filter.labels;
    return others.length ? `${first} +${others.length}` : first;
  }
  const value = filter[name];
  if (value === defaultReportFilter[name]) return '';
  const options = [...PeriodOptions, ...DisplayColumnsOptions, ...BudgetingModeOptions];
  return options.find(({ slug }) => slug === value)?.title ?? String(value ?? '');
}
