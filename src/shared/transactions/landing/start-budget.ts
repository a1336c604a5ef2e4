import { link, toUpgrade } from '../../accounts/open-linking';
import { LocalStorage } from '../../core/stored';
import { GetUpgradePrices } from '../../data/account-data';
import { planKey } from '../../plans/plan-names';
import { centsOf, priceText, type ShownPrice } from '../../plans/plan-prices';
import type { ngModalDialog } from '../../overlay/modal-dialog';
import { getSignOn } from '../../session/user-session';
import { type StartBudgetChoice, StartBudgetOv } from './start-budget-ov';

/** Behind the plan's name: what it costs, or how long it is free. */
export function startPrice(price: Partial<ShownPrice>): string {
  const { freeTrial, freeTrialDurationInDays = 0, introOffer, introPrice, effectivePrice } = price;
  if (freeTrial) return `(free for ${freeTrialDurationInDays >= 28 ? '1 month' : '7 days'})`;
  const amount = priceText(centsOf(introOffer ? introPrice : effectivePrice));
  return amount === '$' ? '' : `(${amount}/month)`;
}

/** How transactions are to come in. An upgrade, which can bring them, is on its way by then. */
export async function chooseStart(
  host: ngModalDialog,
  returnTo: string,
  view_id?: string,
): Promise<StartBudgetChoice | null> {
  const current_plan = planKey(getSignOn());
  const prices = current_plan === 'basic' ? await GetUpgradePrices().catch(() => null) : null;
  const price_text = startPrice(prices?.upgradePlans.QUILLFIN_PREMIUM.price ?? {});
  const choice = await host.Ask(StartBudgetOv, { current_plan, price_text });
  if (choice === 'upgrade') toUpgrade(returnTo, view_id);
  return choice;
}

/** Whoever has no transactions yet begins here. It tells whether there are some now. */
export async function startBudget(host: ngModalDialog, returnTo: string, view_id?: string): Promise<boolean> {
  const choice = await chooseStart(host, returnTo, view_id);
  const changed =
    choice === 'open_finicity'
      ? await link(host, { getlinking: true })
      : choice === 'add_transaction' && (await createTransaction(host));
  if (!changed) return false;
  LocalStorage.remove('auto_suggestions');
  return true;
}

async function createTransaction(host: ngModalDialog): Promise<boolean> {
  const { CreateTransactionOv } = await import('../create/create-transaction-ov');
  const created = await host.Ask(CreateTransactionOv, {}, { withclose: false });
  return !!created?.length;
}
