import { usualReturn } from '../../../../contract/growth.ts';
import type { GoalRecord } from '../../../../contract/goals.ts';
import { API } from '../../../shared/api/api';
import { getPlans } from '../../../shared/assets/add-asset';
import type { RetirementPlans } from '../../../shared/assets/retirement-value';
import { accepted } from '../../../shared/data/data-module';
import { GetData } from '../../../shared/data/quillmark-data';
import type { Address } from '../../../shared/page/route-guard';
import { idOf } from './account-facts';
import { type TradelinePageData, TradelinePageGuard } from './tradeline-page';

export interface SavingAccountData extends TradelinePageData {
  /** The member's retirement plans; null if we don't know them. */
  plans: RetirementPlans | null;
  /** The monthly contribution in dollars. */
  monthlyContribution: number | null;
  /** Goals whose money is in this account. */
  goals: GoalRecord[];
}

/**
 * The retirement plans with what this account usually earns, if a projection makes sense: not for retired members or
 * accounts that are only in the credit report.
 */
export function plansOf({ plans, tradeline }: SavingAccountData): RetirementPlans | null {
  if (!plans || plans.retired || !tradeline.tradeLineUserData.financialAccountUserData) return null;
  return { ...plans, annualReturn: usualReturn(tradeline.Key === 'bank', plans) };
}

async function goalsOf(id: string): Promise<GoalRecord[]> {
  const goals = accepted(await API.fetchV3({ method: 'GET', action: 'budgeting/goals', silent: true }));
  return goals.filter(({ accountId, isCompleted }) => accountId === id && !isCompleted);
}

/** For accounts that hold savings. If retirement plans and goals can't be loaded, the page opens without them. */
export class SavingAccountGuard extends TradelinePageGuard {
  override async onEnter(address: Address): Promise<SavingAccountData> {
    const [base, plans, wallet] = await Promise.all([
      super.onEnter(address),
      getPlans(),
      GetData().then(
        (data) => data.wallet,
        () => null,
      ),
    ]);
    const id = idOf(base.tradeline);
    const source = wallet?.investmentInfo?.investmentSources.find((entry) => entry.id === id);
    const goals = await goalsOf(id).catch(() => []);
    return { ...base, plans, monthlyContribution: source?.monthlyContribution ?? null, goals };
  }
}
