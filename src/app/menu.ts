import { menu as quillmark } from '../Pages/quillmark/menu';
import { menu as settings } from '../Pages/settings/menu';
import { menu as budget } from '../Pages/transactions/budget/menu';
import { menu as sorting } from '../Pages/transactions/sorting/menu';
import { menu as accounts } from '../Pages/velmora/accounts-page/menu';
import { menu as credit } from '../Pages/velmora/credit-report/menu';
import { menu as transactions } from '../Pages/transactions/menu';
import { menu as dashboard } from '../Pages/velmora/dashboard/menu';
import { menu as goals } from '../Pages/velmora/goal/menu';
import { menu as net_worth } from '../Pages/velmora/net-worth/menu';
import { menu as identity } from '../Pages/identity-monitoring/menu';
import { menu as credit_builder } from '../Pages/velmora/credit-builder/menu';
import { menu as reports } from '../Pages/velmora/reports/menu';
import { menu as debt_payoff } from '../Pages/velmora/debt-payoff-plan/menu';
import { menu as plans } from '../Pages/premium/menu';
import type { MenuRow } from '../shared/core/menu';

/** The rows of all areas, in the order in which the menu shows them. A chunk of its own: the first page needs none. */
export const menu: MenuRow[] = [
  ...settings,
  ...dashboard,
  ...accounts,
  ...sorting,
  ...transactions,
  ...credit,
  ...quillmark,
  ...budget,
  ...goals,
  ...net_worth,
  ...identity,
  ...credit_builder,
  ...reports,
  ...debt_payoff,
  ...plans,
];
