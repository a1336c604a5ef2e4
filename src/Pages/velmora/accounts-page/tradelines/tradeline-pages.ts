import type { CanMatchFn, Route, Routes } from '@angular/router';
import type { AssetKind } from '../../../../../contract/assets.ts';
import type { TradelineRecord } from '../../../../../contract/report.ts';
import { GetAssets } from '../../../../shared/assets/asset-data';
import { onForget } from '../../../../shared/core/forget';
import { findAccount, TuReportFetch } from '../../../../shared/data/report-data';
import { hasSession } from '../../../../shared/session/user-session';

/** The page for each type of account. Pages are loaded when they are opened. */
const pages = {
  // This one has to be first. It also matches if the credit report can't be loaded, and the other pages would each
  // request it again.
  unknown: () => import('./tradeline-loc-page'),
  bank: () => import('./tradeline-bank-page'),
  cash: () => import('./tradeline-cash-page'),
  inv: () => import('./tradeline-inv-page'),
  cc: () => import('./tradeline-cc-page'),
  loc: () => import('./tradeline-loc-page'),
  home: () => import('./tradeline-home-page'),
  auto: () => import('./tradeline-loan-page'),
  student: () => import('./tradeline-loan-page'),
  install: () => import('./tradeline-loan-page'),
  collection: () => import('./tradeline-collection-page'),
  estate: () => import('./tradeline-estate-page'),
  vehicle: () => import('./tradeline-vehicle-page'),
  other: () => import('./tradeline-other-page'),
} satisfies Record<string, () => Promise<{ RoutePageModule: Routes }>>;

type PageType = keyof typeof pages;

const types: Record<TradelineRecord['Key'], PageType> = {
  bank: 'bank',
  cash: 'cash',
  inv: 'inv',
  'credit-card': 'cc',
  revolv: 'loc',
  loc: 'loc',
  heloc: 'loc',
  home: 'home',
  auto: 'auto',
  student: 'student',
  install: 'install',
  collections: 'collection',
  unknown: 'unknown',
};

const assetTypes: Record<AssetKind, PageType> = { property: 'estate', vehicle: 'vehicle', other: 'other' };

async function typeOf(id: string): Promise<PageType | undefined> {
  const account = findAccount(await TuReportFetch(), id);
  if (account) return types[account.Key];
  const asset = (await GetAssets()).find((entry) => entry.id === id);
  return asset && assetTypes[asset.kind];
}

/** The account whose page was opened last. That page stays if its data can't be loaded again, or the account is gone. */
let opened: { id: string; type: PageType } | undefined;
onForget(() => (opened = undefined));

/**
 * The type of page for an account. The page for unknown types also shows that an account doesn't exist, or that it
 * couldn't be loaded.
 */
async function pageType(id: string): Promise<PageType> {
  if (!hasSession()) return 'unknown';
  const type = (await typeOf(id).catch(() => undefined)) ?? (opened?.id === id ? opened.type : 'unknown');
  opened = { id, type };
  return type;
}

const isOfType =
  (type: string): CanMatchFn =>
  async (_route, _segments, { params }) =>
    (await pageType(String(params['id']))) === type;

export const RoutePageModule = Object.entries(pages).map(([type, load]): Route => ({
  path: '',
  canMatch: [isOfType(type)],
  loadChildren: async () => (await load()).RoutePageModule,
}));
