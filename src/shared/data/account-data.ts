import type { Answer, Reply } from '../../../contract/calls.ts';
import type { MonitorData } from '../../../contract/monitoring.ts';
import type { CheckoutPlan, StoreProduct, UpgradePlans } from '../../../contract/plans.ts';
import { API, type Once, HttpFailure } from '../api/api';
import { ajaxUrl } from '../core/addresses';
import { Cookies } from '../core/cookies';
import { LocalStorage } from '../core/stored';
import { getSignOn, hasSession, setUserDetails } from '../session/user-session';
import { accepted, DataModule } from './data-module';
import {
  PopulateCurrentActivePlan,
  PopulateUpgradePrice,
  type ShownActivePlan,
  type UpgradePrices,
} from '../plans/plan-prices';

export * from './formatters';
export * from './holdings-data';

/** Pages can open without this record, so a refusal is returned as it is. Callers have to check `error` first. */
async function orRefused<T>(answer: Promise<T>): Promise<Answer<T>> {
  try {
    // Returns a copy, because pages change the record.
    return structuredClone(await answer) as Answer<T>;
  } catch (failure) {
    if (failure instanceof HttpFailure && failure.status === 200) return failure.data as Answer<T>;
    throw failure;
  }
}

/**
 * The prices of the plans for the member's group; visitors have no group. `planId` is the promoted plan of
 * `cy_promo_plan`.
 */
export const GetUpgradePlan = (
  groupId: string | null,
  { planId }: { planId?: string } = {},
): Promise<Answer<{ data: UpgradePlans }>> =>
  orRefused(
    DataModule.ResponseAsk(`upgrade-plan-data:/${groupId ?? ''}:${planId ?? ''}`, () =>
      API.fetchV2({
        action: 'payments/GetUpgradePlans',
        data: { groupId, planId },
        needs_session: false,
        retry: 1,
        silent: true,
      }),
    ),
  );

/** The same for the current member or visitor, in the form that screens show. It rejects if there are no prices. */
export async function GetUpgradePrices(): Promise<UpgradePrices> {
  const planId = Cookies.get('cy_promo_plan');
  return PopulateUpgradePrice(accepted(await GetUpgradePlan(getSignOn()?.groupId ?? null, { planId })).data);
}

/** The member's subscription, which is also stored in the sign-on record; null without a session. */
export async function GetAvailablePlans(): Promise<Reply<'get-available-plans'> | null> {
  if (!hasSession()) return null;
  return orRefused(DataModule.ResponseAsk('upgrade-available-plans', askAvailablePlans));
}

/** The member's subscription in the form that screens show; null on the free plan. */
export async function GetActivePlan(): Promise<ShownActivePlan | null> {
  const plans = await GetAvailablePlans();
  const active = plans && accepted(plans).activeProduct;
  return active ? PopulateCurrentActivePlan(active) : null;
}

async function askAvailablePlans(): Promise<Reply<'get-available-plans'>> {
  const answer = await API.fetch({ data: { action: 'get-available-plans' } });
  if (answer.error || !answer.activeProduct) return answer;
  const { recurringInterval, orderId } = answer.activeProduct;
  const activePlan = { ...answer.activeProduct, orderId: await deciphered(orderId) };
  if (recurringInterval) LocalStorage.set('premium_interval', recurringInterval);
  setUserDetails({ activePlan });
  return { ...answer, activeProduct: activePlan };
}

/** Returns the value unchanged if it can't be decrypted. */
async function deciphered(value: string): Promise<string> {
  try {
    const { Encryption } = await import('../api/encryption');
    return Encryption.decrypt(value) || value;
  } catch {
    return value;
  }
}

/** Call this after anything that changes the member's plan. */
export function ClearUpgradePlan(): void {
  DataModule.Remove('response:/upgrade-available-plans');
  LocalStorage.remove('premium_interval');
  DataModule.Remove('upgrade-plan-data:/*');
  ClearMonitorData();
}

/** The price for the checkout; undefined if the service doesn't sell this plan, or not to this member. */
export async function GetPlan(nickname: string, skipGroupCheck: boolean): Promise<CheckoutPlan | undefined> {
  const plan = await API.fetchV2({
    action: 'payments/GetPlan',
    data: { nickname, skipGroupCheck },
    encryptprops: ['nickname'],
    retry: 2,
  });
  if (plan.error || plan.empty) return undefined;
  return { ...plan, nickname: await deciphered(plan.nickname) };
}

export const GetStoreProducts = (): Promise<{ products: StoreProduct[] }> =>
  DataModule.ResponseAsk('store-products-data', () =>
    API.fetch({
      url: ajaxUrl(),
      method: 'GET',
      data: { action: 'User.GetStoreProducts' },
      events: false,
      needs_session: false,
    }),
  );

/** The questions that members are asked when they cancel a plan. */
export const GetCancellationQuestionnaireData = (): Promise<Reply<'settings/getCancellationQuestionnaire'>> =>
  orRefused(
    DataModule.ResponseAsk('cancellation-questionnaire', () =>
      API.fetchV2({ action: 'settings/getCancellationQuestionnaire', retry: 2 }),
    ),
  );

export const GetMonitorData = (): Promise<MonitorData> =>
  DataModule.ResponseAsk('user-monitoring-data', () =>
    API.fetch({ data: { action: 'user_monitoring_data' }, retry: 1, silent: true }),
  );

export const ClearMonitorData = (): void => DataModule.Remove('response:/user-monitoring-data');

/** Links a home or a car with the loans that it secures, and ends other links first. */
export async function LinkAssetWithLoan(
  asset_id: string,
  to_link: string[],
  to_unlink: string[],
  once: Pick<Once, 'once'>,
): Promise<object> {
  if (!asset_id) throw new Error('Asset id required.');
  const change = async (action: 'link' | 'unlink', accountIds: string[]): Promise<object> =>
    await API.fetchV3({
      method: 'POST',
      action: `budgeting/assets/:id/${action}` as const,
      params: { id: asset_id },
      data: { accountIds },
      ...once,
    });
  let answer: object = { message: 'Nothing to link-unlink.' };
  if (to_unlink.length) answer = await change('unlink', to_unlink);
  if (to_link.length) answer = await change('link', to_link);
  return answer;
}
