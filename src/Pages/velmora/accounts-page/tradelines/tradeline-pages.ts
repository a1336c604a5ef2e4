import type { CanMatchFn, Route, Routes } from '@angular/router';
import type { AssetKind } from '../../../../../contract/assets.ts';
import type { TradelineRecord } from '../../../../../contract/report.ts';
import { GetAssets } from '../../../../shared/assets/asset-data';
import { findAccount, TuReportFetch } from '../../../../shared/data/report-data';
import { hasSession } from '../../../../shared/session/user-session';

/** The page for each type of account. Pages are loaded when they are opened. */
const pages = {
  // This one has to be first. It also matches if the credit report can't be loaded, and the other pages would each
  // request it again.
  unknown: () => import('./tradeline-unknown-page'),
  bank: () => import('./tradeline-bank-page'),
  inv: () => import('./tradeline-inv-page'),
  cc: () => import('./tradeline-cc-page'),
  home: () => import('./tradeline-home-page'),
  loan: () => import('./tradeline-loan-page'),
  estate: () => import('./tradeline-estate-page'),
  vehicle: () => import('./tradeline-vehicle-page'),
  other: () => import('./tradeline-other-page'),
} satisfies Record<string, () => Promise<{ RoutePageModule: Routes }>>;

type PageType = keyof typeof pages;

const types: Record<TradelineRecord['Key'], PageType> = {
  bank: 'bank',
  cash: 'unknown',
  inv: 'inv',
  'credit-card': 'cc',
  revolv: 'unknown',
  loc: 'unknown',
  heloc: 'unknown',
  home: 'home',
  auto: 'loan',
  student: 'loan',
  install: 'loan',
  collections: 'loan',
  unknown: 'unknown',
};

const assetTypes: Record<AssetKind, PageType> = { property: 'estate', vehicle: 'vehicle', other: 'other' };

/**
 * The type of page for an account. The page for unknown types also shows that an account doesn't exist, or that it
 * couldn't be loaded.
 */
async function pageType(id: string): Promise<PageType> {
  if (!hasSession()) return 'unknown';
  const report = await TuReportFetch().catch(() => null);
  const account = report && findAccount(report, id);
  if (account || !report) return account ? types[account.Key] : 'unknown';
  const asset = (await GetAssets().catch(() => [])).find((entry) => entry.id === id);
  return asset ? assetTypes[asset.kind] : 'unknown';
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
