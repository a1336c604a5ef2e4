import type { BudgetingMode } from '../../../../contract/budget.ts';
import type { LabelRecord } from '../../../../contract/rules.ts';
import type { ReportData, ReportPeriod, ReportRequest, ReportSlug } from '../../../../contract/reports.ts';
import { API } from '../../../shared/api/api';
import { modeNames } from '../../../shared/money/mode-names';
import { onForget } from '../../../shared/core/forget';
import { accepted } from '../../../shared/data/data-module';
import { shownAccount } from '../../../shared/session/api-session';

export interface ReportType {
  url: ReportSlug;
  title: string;
  /** False for reports that can only be opened by their address. */
  visibleInReportsPage: boolean;
}

export const ReportTypes: readonly ReportType[] = [
  { url: 'income-expenses', title: 'Income and Expenses', visibleInReportsPage: true },
  { url: 'spending-label', title: 'Spending by Label', visibleInReportsPage: true },
  { url: 'budget', title: 'Budget', visibleInReportsPage: true },
  { url: 'average-expenses', title: 'Average Expenses', visibleInReportsPage: true },
  { url: 'spending-merchant', title: 'Spending by Merchant', visibleInReportsPage: true },
];

export interface ReportFilter {
  period: ReportPeriod;
  /** Only for a custom period, as "YYYY-MM-DD". */
  startDate: string | null;
  endDate: string | null;
  /** The texts of the labels. If empty, all labels are included. */
  labels: string[];
  display_column: 'MONTHS' | 'TOTAL_ONLY';
  budgeting_mode: BudgetingMode | 'AS_BUDGETED';
  merchant_name: string;
}

export interface Option<T> {
  slug: T;
  title: string;
}

export const PeriodOptions: readonly Option<ReportPeriod>[] = [
  { slug: 'THIS_MONTH', title: 'This month' },
  { slug: 'LAST_MONTH', title: 'Last month' },
  { slug: 'LAST_3_MONTHS', title: 'Last 3 months' },
  { slug: 'LAST_6_MONTHS', title: 'Last 6 months' },
  { slug: 'LAST_12_MONTHS', title: 'Last 12 months' },
  { slug: 'YEAR_TO_DATE', title: 'This year-to-date' },
  { slug: 'LAST_YEAR', title: 'Last year' },
  { slug: 'CUSTOM_PERIOD', title: 'Custom period' },
];

export const DisplayColumnsOptions: readonly Option<ReportFilter['display_column']>[] = [
  { slug: 'MONTHS', title: 'Months' },
  { slug: 'TOTAL_ONLY', title: 'Total only' },
];

export const GetBudgetModeName = (mode: BudgetingMode): string => modeNames[mode];

export const BudgetingModeOptions: readonly Option<ReportFilter['budgeting_mode']>[] = [
  { slug: 'AS_BUDGETED', title: 'As budgeted' },
  ...(Object.keys(modeNames) as BudgetingMode[]).map((slug) => ({ slug, title: GetBudgetModeName(slug) })),
];

export const defaultReportFilter: ReportFilter = {
  period: 'LAST_6_MONTHS',
  startDate: null,
  endDate: null,
  labels: [],
  display_column: 'MONTHS',
  budgeting_mode: 'AS_BUDGETED',
  merchant_name: '',
};

// Filters are kept until the member signs out, so that each report opens as they left it. The member can rename labels
// in the meantime, so their ids are kept. Other accounts have other labels with the same ids.
const saved = new Map<ReportSlug, { filter: ReportFilter; labels: number[]; account: string | null }>();
onForget(() => saved.clear());

/** `known` are the member's labels. */
export function SaveReportFilter(slug: ReportSlug, filter: ReportFilter, known: readonly LabelRecord[] = []): void {
  const labels = known.flatMap(({ id, labelText }) => (filter.labels.includes(labelText) ? id : []));
  saved.set(slug, { filter: structuredClone(filter), labels, account: shownAccount() });
}

/** The filter with the present names of its labels, without those that were deleted. */
export function GetSavedReportFilter(slug: ReportSlug, known: readonly LabelRecord[]): ReportFilter | undefined {
  const { filter, labels = [], account } = saved.get(slug) ?? {};
  if (account !== shownAccount()) return undefined;
  const names = known.flatMap(({ id, labelText }) => (labels.includes(id) ? labelText : []));
  return filter && { ...structuredClone(filter), labels: names };
}

export const ClearReportFilter = (slug: ReportSlug): void => void saved.delete(slug);

export function GetReportsPayload(report: ReportSlug, filter: ReportFilter): ReportRequest {
  const { period, startDate, endDate, labels, merchant_name, budgeting_mode } = filter;
  const custom = period === 'CUSTOM_PERIOD';
  return {
    report,
    period,
    startDate: custom ? startDate : null,
    endDate: custom ? endDate : null,
    labels,
    merchant_name: merchant_name.trim(),
    ...(budgeting_mode !== 'AS_BUDGETED' && { budgeting_mode }),
  };
}

export const FetchReportData = async (data: ReportRequest): Promise<ReportData> =>
  accepted(await API.fetchV3({ method: 'POST', action: 'reports/data', data, events: false }));
