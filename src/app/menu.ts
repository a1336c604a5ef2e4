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
import { menu as marketplace } from '../Pages/marketplace-offer/menu';
import { menu as insurance } from '../Pages/cheap-car-insurance/menu';
import { menu as card_search } from '../Pages/credit-cards/menu';
import { menu as best_of } from '../Pages/best-card/menu';
import { menu as products } from '../Pages/products/menu';
import { menu as institutions } from '../Pages/institutions/menu';
import { menu as education } from '../Pages/edu/menu';
import { menu as calculators } from '../Pages/calculators/menu';
import { menu as news } from '../Pages/news/menu';
import { menu as search } from '../Pages/search-page/menu';
import { menu as about } from '../Pages/about/menu';
import { menu as older } from '../Pages/velmora/old-velmora-page/menu';
import type { MenuRow } from '../shared/core/menu';

/**
 * The rows of all areas, in the order of the menu. They are a chunk of their own, because the first page needs none of
 * them.
 */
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
  ...marketplace,
  ...insurance,
  ...card_search,
  ...best_of,
  ...products,
  ...institutions,
  ...education,
  ...calculators,
  ...news,
  ...search,
  ...about,
  ...older,
];
