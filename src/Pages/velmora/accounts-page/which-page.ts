import type { TradelineRecord } from '../../../../contract/report.ts';
import { TuReportFetch } from '../../../shared/data/report-data';
import { hasSession } from '../../../shared/session/user-session';
import type { PageType } from './page-types';
import { findAccount } from './tradeline-page';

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

/** Which page shows an account. The one for accounts of unknown type also says that there is none, or no answer. */
export async function pageType(id = ''): Promise<PageType> {
  if (!hasSession()) return 'unknown';
  const report = await TuReportFetch().catch(() => null);
  const account = report && findAccount(report, id);
  return account ? types[account.Key] : 'unknown';
}
