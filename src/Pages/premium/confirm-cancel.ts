import type { BillAccount } from '../../../contract/credit-builder.ts';
import { includes } from '../../../contract/plan-features.ts';
import type { BureauReport } from '../../../contract/report.ts';
import { API } from '../../shared/api/api';
import { loadCreditLock } from '../../shared/credit-lock/credit-lock';
import { accepted } from '../../shared/data/data-module';
import { orNothing } from '../../shared/data/or-nothing';
import { TuReportFetch } from '../../shared/data/report-data';
import type { ngModalDialog } from '../../shared/overlay/modal-dialog';
import { ownPlanKey } from '../../shared/plans/plan-names';
import { getSignOn } from '../../shared/session/user-session';
import { counted } from '../../shared/util/numbers';
import { confirmChange } from './confirm-change';

/** What a member uses of their paid plan. */
export interface Used {
  /** The plan includes monitoring, insurance and alerts, which nobody has to set up. */
  watched: boolean;
  linked: number;
  /** The bills that are reported to the credit bureau. */
  bills: Pick<BillAccount, 'accountType'>[];
  reminders: boolean;
  /** The credit report is locked. It opens when the plan ends. */
  locked: boolean;
}

const countLinked = ({ accounts }: BureauReport): number =>
  [accounts.other, accounts.tradelines.opened]
    .flatMap((groups) => Object.values(groups).flat())
    .filter(({ tradeLineUserData }) => tradeLineUserData.financialAccountUserData?.synced).length;

async function used(): Promise<Used> {
  const ask = { method: 'GET', silent: true } as const;
  const [report, reporting, rules, lock] = await Promise.all([
    orNothing(TuReportFetch()),
    orNothing(API.fetchV3({ ...ask, action: 'creditaccount/reporting' }).then(accepted)),
    orNothing(API.fetchV3({ ...ask, action: 'budgeting/rules/subscription-rules' }).then(accepted)),
    orNothing(loadCreditLock()),
  ]);
  return {
    watched: includes(ownPlanKey(getSignOn()), 'identity-insurance'),
    linked: report ? countLinked(report) : 0,
    bills: reporting?.enabledAccounts ?? [],
    reminders: rules?.some(({ subscriptionSendReminder }) => subscriptionSendReminder) ?? false,
    locked: lock === 'locked',
  };
}

/** What ends with the plan; empty if the member uses nothing of it. */
export function pauseText({ watched, linked, bills, reminders, locked }: Used): string {
  const [first] = bills;
  const is_rent = bills.length === 1 && first?.accountType === 'RENT';
  const parts = [
    watched && 'your identity is no longer monitored or insured',
    watched && 'you get no more transaction alerts',
    linked === 1 && 'your linked account is no longer updated',
    linked > 1 && `your ${counted(linked, 'linked account')} are no longer updated`,
    is_rent && 'your rent is no longer reported',
    bills.length === 1 && !is_rent && 'your bill is no longer reported',
    bills.length > 1 && `your ${counted(bills.length, 'bill')} are no longer reported`,
    reminders && 'you get no more bill reminders',
    locked && 'your credit report is no longer locked',
  ].filter((part) => part !== false);
  return new Intl.ListFormat('en-US').format(parts);
}

/** Asks whether to cancel a plan. `until` is its last day; without one, it ends now. */
export async function confirmCancel(host: ngModalDialog, title: string, until?: string): Promise<boolean> {
  const [text, billing] = await Promise.all([
    used().then(pauseText),
    orNothing(API.fetchV2({ action: 'payments/GetBilling', silent: true }).then(accepted)),
  ]);
  const content = [
    until ? `You keep all ${title} features until ${until}.` : `Your ${title} features end now.`,
    text && `After that, ${text}.`,
    'Nothing is deleted.',
    billing?.leftCredit,
  ];
  return confirmChange(host, 'Are you sure you want to cancel your subscription?', content.filter(Boolean).join(' '));
}
