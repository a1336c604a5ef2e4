import type { IdentityStack } from '../../../contract/identity.ts';
import {
  type BureauReport,
  loanGroups,
  type TimelineEvents,
  type TradelineRecord,
  type TradelineUserData,
} from '../../../contract/report.ts';
import { API, type Once } from '../api/api';
import { onForget } from '../core/forget';
import { balanceOf, nameOf } from '../money/account';
import { inOrder } from '../util/objects';
import { DataModule } from './data-module';

export const TuReportFetch = (): Promise<BureauReport> =>
  DataModule.ResponseAsk('credit-report', async () => {
    const answer = await API.fetch({ data: { action: 'get-report' }, retry: 1, silent: true });
    return answer.error ? answer : { ...answer, accounts: allGroups(answer.accounts) };
  });

/** The credit bureau leaves out empty groups. */
function allGroups({ tradelines, other = {} }: Partial<BureauReport['accounts']> = {}): BureauReport['accounts'] {
  const { opened = {}, closed = {} } = tradelines ?? {};
  return {
    tradelines: { opened: inOrder(opened, loanGroups), closed: inOrder(closed, loanGroups) },
    other: inOrder(other, loanGroups),
  };
}

export const TuReportClear = (): void => DataModule.Remove('response:/credit-report');

/** Saves what the member enters about accounts. */
export async function SaveTradelineInput(inputs: TradelineUserData[], once: Pick<Once, 'once'>): Promise<void> {
  await API.fetch({ data: { action: 'save-tradeline-input', inputs }, silent: true, ...once });
}

/** Finds an account by any of its ids, even if it is closed. */
export const findAccount = (
  { accounts: { tradelines, other } }: BureauReport,
  id: string,
): TradelineRecord | undefined =>
  [tradelines.opened, tradelines.closed, other]
    .flatMap((groups) => Object.values(groups).flat())
    .find(({ tradeLineLogicalId, budgetingId }) => id === tradeLineLogicalId || id === budgetingId);

export interface ReportAccount {
  tradeLineLogicalId: string;
  name: string;
  currentBalance: number;
}

/** The report's open accounts, as linking shows them. */
export const GetReportAccounts = ({ accounts }: BureauReport): ReportAccount[] =>
  Object.values(accounts.tradelines.opened)
    .flat()
    .map((account) => ({
      tradeLineLogicalId: account.tradeLineLogicalId,
      name: nameOf(account),
      currentBalance: balanceOf(account) / 100,
    }));

/** The bureau's categories: "identity" stands for three of them. */
export const bureauCategories = (category: string): string[] =>
  category === 'identity' ? ['financial', 'public_records', 'personal_info'] : [category];

export function GetTimelineEventsByCategory(
  category?: string,
  _sub_category?: string,
  silent?: boolean,
): Promise<TimelineEvents> {
  return DataModule.ResponseAsk(`timeline-events-by-cat:/${category ?? 'all'}`, () =>
    API.fetch({
      data: {
        action: 'get-timeline-events',
        limit: 50,
        offset: 0,
        ...(category && { newcategories: bureauCategories(category) }),
      },
      silent,
    }),
  );
}

export function ClearTimelineEvents(): void {
  for (const name of ['timeline-events', 'timeline-events-by-cat:/*', 'identity-protection-events'])
    DataModule.Remove(`response:/${name}`);
}

let refresh: ReturnType<typeof setTimeout> | undefined;
onForget(() => clearTimeout(refresh));

/** The number of events that wait for the member's answer, by category. */
export function GetIdentityEvents(silent = false): Promise<{ stacks: IdentityStack[] }> {
  clearTimeout(refresh);
  return DataModule.ResponseAsk('identity-protection-events', () =>
    API.fetch({ data: { action: 'get-identity-protection-events' }, silent }),
  );
}

/** Call this after a change. It drops the events, and soon requests those of identity protection in the background. */
export function RefreshIdentityProtectionEvents(): void {
  ClearTimelineEvents();
  clearTimeout(refresh);
  refresh = setTimeout(() => void GetIdentityEvents(true).catch(() => undefined), 1_500 + Math.random() * 1_000);
}
