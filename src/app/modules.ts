/*
 * Merges the module maps of the page areas into one object, derives the type of valid paths from
 * its keys, and registers the object as soon as this code is loaded. Each area keeps its own map,
 * so a new page in a known area needs no change here, while a new area needs an import and a
 * spread. Registration also takes a function that loads further entries on demand.
 */
import { modules as errors } from '../Pages/error-pages/modules';
import { modules as gallery } from '../Pages/gallery/area';
import { modules as homepage } from '../Pages/homepage/modules';
import { modules as join } from '../Pages/join/modules';
import { modules as quillmark } from '../Pages/quillmark/modules';
import { modules as settings } from '../Pages/settings/modules';
import { modules as budget } from '../Pages/transactions/budget/modules';
import { modules as sorting } from '../Pages/transactions/sorting/modules';
import { modules as accounts } from '../Pages/velmora/accounts-page/modules';
import { modules as credit } from '../Pages/velmora/credit-report/modules';
import { modules as transactions } from '../Pages/transactions/modules';
import { modules as dashboard } from '../Pages/velmora/dashboard/modules';
import { modules as goals } from '../Pages/velmora/goal/modules';
import { modules as net_worth } from '../Pages/velmora/net-worth/modules';
import { modules as older } from '../Pages/velmora/old-velmora-page/area';
import { modules as identity } from '../Pages/identity-monitoring/modules';
import { modules as tasks } from '../Pages/tasks/modules';
import { modules as credit_builder } from '../Pages/velmora/credit-builder/modules';
import { modules as reports } from '../Pages/velmora/reports/modules';
import { modules as debt_payoff } from '../Pages/velmora/debt-payoff-plan/modules';
import { modules as plans } from '../Pages/premium/modules';
import { modules as stock } from '../Pages/stock/modules';
import { modules as marketplace } from '../Pages/marketplace-offer/modules';
import { modules as insurance } from '../Pages/cheap-car-insurance/modules';
import { modules as cards } from '../Pages/cc-details/modules';
import { modules as card_search } from '../Pages/credit-cards/modules';
import { modules as best_of } from '../Pages/best-card/modules';
import { modules as products } from '../Pages/products/modules';
import { modules as institutions } from '../Pages/institutions/modules';
import { modules as profiles } from '../Pages/profile/modules';
import { modules as education } from '../Pages/edu/modules';
import { modules as calculators } from '../Pages/calculators/modules';
import { modules as news } from '../Pages/news/modules';
import { modules as search } from '../Pages/search-page/modules';
import { modules as about } from '../Pages/about/modules';
import { registerModules } from '../shared/core/page-modules';

/**
 * Where two maps share a key, the later spread wins without a compile error: a path in both
 * `accounts` and `transactions` would get the loader from `transactions`. The object has no type
 * annotation for a reason, as a `Record<string, ...>` here would turn `ModulePath` into plain
 * `string`.
 */
const modules = {
  ...accounts,
  ...credit,
  ...budget,
  ...dashboard,
  ...errors,
  ...gallery,
  ...goals,
  ...homepage,
  ...join,
  ...quillmark,
  ...net_worth,
  ...settings,
  ...older,
  ...sorting,
  ...identity,
  ...tasks,
  ...credit_builder,
  ...reports,
  ...debt_payoff,
  ...plans,
  ...stock,
  ...marketplace,
  ...insurance,
  ...cards,
  ...card_search,
  ...best_of,
  ...products,
  ...institutions,
  ...profiles,
  ...education,
  ...calculators,
  ...news,
  ...search,
  ...about,
  ...transactions,
};

/** The type of all module paths, so that a wrong path doesn't compile. */
export type ModulePath = keyof typeof modules;

// The native map sits behind a dynamic import, so it is loaded only when this function is called.
// Keys returned here don't become part of `ModulePath`. The entry after the spread replaces a
// native one of the same name.
registerModules(modules, async () => ({
  ...(await import('../native/modules')).nativeModules,
  // Lower rooms need this page too, and can't import it.
  'shared:/accounts/open-linking': () => import('../shared/accounts/open-linking'),
}));
