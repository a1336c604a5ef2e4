/*
 * Puts together the dashboards that a member starts with. `layout` makes one card from the
 * defaults of its type, `firstWidgets` picks the cards by the dashboard's name, and
 * `seedDashboards` wraps them into records. Cards get a random id when they are made, so two calls
 * for the same name give the same types of cards under different ids.
 */
import {
  type DashboardRecord,
  type WidgetInsight,
  type WidgetKind,
  widgetKinds,
  type WidgetSettings,
  type WidgetType,
} from '../../contract/dashboard.ts';
import type { Person } from './people.ts';

export interface StoredDashboard extends DashboardRecord {
  /** The names that it had before. */
  formerly?: string[];
}

export interface DashboardSeed {
  dashboards: StoredDashboard[];
}

/** Our layout for the start page. It becomes "user_Main" when the member arranges it. */
export const ourMain = 'default_MAIN';

/** A new card with its first settings. */
export function layout(type: WidgetType, sett: Partial<WidgetSettings> = {}): WidgetInsight {
  const { name, width, options }: WidgetKind = widgetKinds[type];
  const compares = options?.includes('time') && type !== '#INVESTMENT_PERFORMANCE';
  // False or undefined for a card that doesn't compare. Spreading either one adds no setting.
  const comparison = compares && ({ previousTimeFrameOption: 'PREVIOUS_PERIOD' } as const);
  // The caller's settings are spread last and win over the defaults, so
  // `layout('#ACCOUNT_BALANCES', normal)` has the width NORMAL whatever its type says.
  return { id: crypto.randomUUID(), type, sett: { name, width, ...comparison, ...sett } };
}

const dashboard = (dashboardName: string, widgets: WidgetInsight[], live = false): StoredDashboard => ({
  dashboardName,
  live,
  widgets,
  customizationOptions: null,
});

/**
 * Two cards use this object, but its field is copied into the settings of each, so changing one
 * card leaves the other alone.
 */
const normal = { width: 'NORMAL' } as const;

/** The cards of our layouts, to which these dashboards return on a reset. The main one has many names. */
export function firstWidgets(dashboardName: string): WidgetInsight[] {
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
  // Reached with any other name: `user_Main` and `default_MAIN` get these cards, but so would
  // `user_Travel` or a misspelled name.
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
    layout('#TRANSACTION_ALERTS'),
  ];
}

export function seedDashboards({ email }: Person): DashboardSeed {
  const ours = (name: string): StoredDashboard => dashboard(name, firstWidgets(name));
  const defaults = ['default_INVESTMENTS', 'spendinginsights'].map(ours);
  // Everyone else gets our three layouts, none of them live.
  if (!email.startsWith('member@')) return { dashboards: [ours(ourMain), ...defaults] };
  // `user_Main` stands in for `default_MAIN`, which this member's list doesn't contain. It is the
  // only dashboard seeded as live.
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
