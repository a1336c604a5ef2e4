import type { CanMatchFn, Route, Routes } from '@angular/router';
import type { AssetKind } from '../../../../../contract/assets.ts';
import type { TradelineRecord } from '../../../../../contract/report.ts';
import { GetAssets } from '../../../../shared/assets/asset-data';
import { TuReportFetch } from '../../../../shared/data/report-data';
import { hasSession } from '../../../../shared/session/user-session';
import { findAccount } from '../tradeline-page';

/** Accounts that show the same have one page, loaded when one is opened. */
const pages = {
  // First, since it is what matches without a report, which the others would each ask for.
  credit: () => import('./tradeline-credit-page'),
  bank: () => import('./tradeline-bank-page'),
  cash: () => import('./tradeline-cash-page'),
  inv: () => import('./tradeline-inv-page'),
  home: () => import('./tradeline-home-page'),
  loan: () => import('./tradeline-loan-page'),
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
  'credit-card': 'credit',
  revolv: 'credit',
  loc: 'credit',
  heloc: 'credit',
  home: 'home',
  auto: 'loan',
  student: 'loan',
  install: 'loan',
  collections: 'collection',
  unknown: 'credit',
};

const assetTypes: Record<AssetKind, PageType> = { property: 'estate', vehicle: 'vehicle', other: 'other' };

/** The page of cards and unknown accounts also says that there is none, or no answer. */
async function pageType(id: string): Promise<PageType> {
  if (!hasSession()) return 'credit';
  const report = await TuReportFetch().catch(() => null);
  const account = report && findAccount(report, id);
  if (account || !report) return account ? types[account.Key] : 'credit';
  const asset = (await GetAssets().catch(() => [])).find((one) => one.id === id);
  return asset ? assetTypes[asset.kind] : 'credit';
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
