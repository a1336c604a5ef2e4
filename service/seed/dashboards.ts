import {
  type DashboardRecord,
  type WidgetInsight,
  type WidgetKind,
  widgetKinds,
  type WidgetSettings,
  type WidgetType,
} from '../../contract/dashboard.ts';
import type { PlanCode } from '../../contract/plans.ts';
import type { Person } from './people.ts';

export interface DashboardSeed {
  dashboards: DashboardRecord[];
}

let made = 0;

/** A new card with its first settings. */
export function layout(type: WidgetType, sett: Partial<WidgetSettings> = {}): WidgetInsight {
  const { name, width }: WidgetKind = widgetKinds[type];
  return { id: `w${(made += 1)}`, type, sett: { name, width, ...sett } };
}

const dashboard = (dashboardName: string, widgets: WidgetInsight[], live = false): DashboardRecord => ({
  dashboardName,
  live,
  widgets,
  customizationOptions: null,
});

const normal = { width: 'NORMAL' } as const;

/**
 * The cards that a dashboard starts with, and returns to on a reset. The member's own dashboards start like our main
 * layout.
 */
export function firstWidgets(dashboardName: string, plan: PlanCode): WidgetInsight[] {
  if (dashboardName === 'default_INVESTMENTS')
    return [
      layout('#INVESTMENT_HOLDINGS'),
      layout('#INVESTMENT_PERFORMANCE', { timeFrameOption: 'LAST_3_MONTHS' }),
      layout('#INVESTMENT_ACCOUNT_BALANCES'),
      layout('#INVESTMENT_TRANSACTIONS'),
      layout('#CURRENT_NET_WORTH'),
    ];
  if (dashboardName === 'spendinginsights')
    return [
      layout('#SPENDING_LATEST'),
      layout('#SPENDING_TIME'),
      layout('#SPENDING_BREAKDOWN'),
      layout('#SPENDING_MERCHANT'),
      layout('#SPENDING_PRIORITY'),
      layout('#LARGEST_NICE_TO_HAVE_EXPENSES'),
      layout('#SPENDING_LABEL'),
    ];
  return [
    layout('#CREDIT_SCORE'),
    layout('#ACCOUNT_BALANCES'),
    layout('#CURRENT_NET_WORTH'),
    layout('#CURRENT_DEBT'),
    layout('#CREDIT_ALERTS'),
    layout('#IDENTITY_PROTECTION'),
    layout('#CREDIT_OPPORTUNITIES'),
    layout('#QUILLFIN_NEWS'),
    layout('#QUILL_MARK'),
    // Only paid plans monitor transactions.
    ...(plan === 'QUILLFIN_BASIC' ? [] : [layout('#TRANSACTION_ALERTS')]),
  ];
}

export function seedDashboards({ email, plan = 'QUILLFIN_BASIC' }: Person): DashboardSeed {
  const defaults = ['default_MAIN', 'default_INVESTMENTS', 'spendinginsights'].map((name) =>
    dashboard(name, firstWidgets(name, plan)),
  );
  if (!email.startsWith('member@')) return { dashboards: defaults };
  const own = [
    dashboard(
      'user_Main',
      [
        layout('#CREDIT_SCORE'),
        layout('#ACCOUNT_BALANCES', normal),
        layout('#SPENDING_TIME', { ...normal, goalAmount: 2400 }),
        layout('#CURRENT_NET_WORTH'),
        layout('#CURRENT_DEBT'),
        layout('#MONTH_BUDGET'),
        layout('#RECENT_TRANSACTIONS'),
        layout('#CREDIT_OPPORTUNITIES'),
      ],
      true,
    ),
    dashboard('user_Travel', [layout('#SPENDING_BREAKDOWN'), layout('#SPENDING_LATEST')]),
  ];
  return { dashboards: [...own, ...defaults] };
}
