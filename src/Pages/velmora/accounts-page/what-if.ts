import arrows from '@phosphor-icons/core/regular/arrows-down-up.svg';
import calendar from '@phosphor-icons/core/regular/calendar-x.svg';
import refinance from '@phosphor-icons/core/regular/arrows-clockwise.svg';
import eraser from '@phosphor-icons/core/regular/eraser.svg';
import gauge from '@phosphor-icons/core/regular/gauge.svg';
import closed from '@phosphor-icons/core/regular/x-circle.svg';
import { balanceNow, isForeign } from '../../../../contract/account.ts';
import type { TradelineRecord } from '../../../../contract/report.ts';
import {
  newAccount,
  newBalance,
  newLimit,
  run,
  type ScenarioType,
  type Step,
} from '../../../shared/credit/simulator/scenarios';

export interface WhatIf {
  label: string;
  type: ScenarioType;
  icon: string;
  /** The step that follows, as the account is known already. */
  step: (account: TradelineRecord) => Step;
}

/** Authorized users of a card don't pay it and can't close it. Once they leave it, it is removed from their report. */
type Key = TradelineRecord['Key'] | 'authorized-user';
const lines: Key[] = ['credit-card', 'revolv', 'loc', 'heloc'];
const loans: Key[] = ['home', 'auto', 'student', 'install'];

const kinds = { home: 'Home Loan', auto: 'Car Loan', student: 'Student Loan' } as const;
const kindOf = ({ Key }: TradelineRecord): Parameters<typeof newAccount>[0] =>
  kinds[Key as keyof typeof kinds] ?? 'Personal Loan';

const all: (WhatIf & { of: Key[] })[] = [
  {
    label: 'I miss my next payment',
    type: 'payment',
    icon: calendar,
    step: ({ tradeLineLogicalId: id }) => run({ missNextPayment: [id] }),
    of: [...lines, ...loans, 'unknown'],
  },
  {
    label: 'I close this account',
    type: 'accounts',
    icon: closed,
    step: ({ tradeLineLogicalId: id }) => run({ closeAccount: [id] }),
    of: [...lines, 'unknown'],
  },
  {
    label: 'I pay off this collections account',
    type: 'accounts',
    icon: closed,
    step: ({ tradeLineLogicalId: id }) => run({ payoffCollections: [id] }),
    of: ['collections'],
  },
  {
    label: 'My balance changes',
    type: 'balance-changes',
    icon: arrows,
    step: ({ tradeLineLogicalId: id }) => newBalance(id),
    of: [...lines, ...loans, 'unknown', 'authorized-user'],
  },
  {
    label: 'My credit limit changes',
    type: 'balance-changes',
    icon: gauge,
    step: newLimit,
    of: ['credit-card', 'authorized-user'],
  },
  {
    label: 'This account is removed',
    type: 'accounts',
    icon: eraser,
    step: ({ tradeLineLogicalId: id }) => run({ removeChargedOff: [id] }),
    of: ['collections', 'authorized-user'],
  },
  // Refinancing replaces the old loan with a new one, so it is simulated as a new account.
  {
    label: 'I refinance this loan',
    type: 'accounts',
    icon: refinance,
    step: (account) => newAccount(kindOf(account)),
    of: loans,
  },
];

/**
 * The scenarios that apply to an account. There are none for accounts that are closed or outside the credit report, nor
 * for loans and collections that are repaid.
 */
export function whatIfs(account: TradelineRecord): WhatIf[] {
  const { Key, openClosedSymbol, tradeLineLogicalId } = account;
  const is_over = openClosedSymbol === 'C' || ([...loans, 'collections'].includes(Key) && balanceNow(account) <= 0);
  const kind = isForeign(account) ? 'authorized-user' : Key;
  return tradeLineLogicalId && !is_over ? all.filter(({ of }) => of.includes(kind)) : [];
}
