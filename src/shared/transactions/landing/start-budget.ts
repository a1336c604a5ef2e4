import { link, toUpgrade } from '../../accounts/open-linking';
import { LocalStorage } from '../../core/stored';
import { GetUpgradePrices } from '../../data/account-data';
import { planKey } from '../../plans/plan-names';
import { priceText } from '../../plans/plan-prices';
import { isMonth, type Price } from '../../plans/price-texts';
import type { ngModalDialog } from '../../overlay/modal-dialog';
import { getSignOn, isOnOwnAccount } from '../../session/user-session';
import { type StartBudgetChoice, StartBudgetOv } from './start-budget-ov';

/** The text after the plan's name: its price, or how long it is free. */
export function startPrice(price: Price): string {
  const { freeTrial, introOffer, introPrice, effectivePrice } = price;
  if (freeTrial) return `(free for ${isMonth(price) ? '1 month' : '7 days'})`;
  const amount = priceText(introOffer ? introPrice : effectivePrice);
  return amount === '$' ? '' : `(${amount}/month)`;
}

/** Asks how to add transactions. If the member wants to upgrade, this also opens the upgrade. */
export async function chooseStart(
  host: ngModalDialog,
  returnTo: string,
  view_id?: string,
): Promise<StartBudgetChoice | null> {
  // Only the owner of an account links banks and buys a plan, so guests have no choice.
  if (!isOnOwnAccount()) return 'add_transaction';
  const current_plan = planKey(getSignOn());
  const prices = current_plan === 'basic' ? await GetUpgradePrices().catch(() => null) : null;
  const price_text = startPrice(prices?.upgradePlans.QUILLFIN_PREMIUM.price ?? {});
  const choice = await host.Ask(StartBudgetOv, { current_plan, price_text });
  if (choice === 'upgrade') toUpgrade(returnTo, view_id);
  return choice;
}

/** The first step for members without transactions. Returns whether there are some now. */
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
