import { centsOf, priceText, type ShownPrice } from '../../plans/plan-prices';
import type { PriceText } from '../../premium';

const benefit = 'Allows you to automatically link your financial accounts and better protect your identity.';
const shown = (amount: ShownPrice['listPrice'] | undefined): string => priceText(centsOf(amount));

/** What automatic linking costs members who haven't paid for it. */
export function offer(price: Partial<ShownPrice>, trial_days: number | null): PriceText {
  if (trial_days !== null) {
    const duration = trial_days >= 28 ? '1 month' : '7-day';
    return {
      text: `Upgrading to Quillfin Premium for ${duration} for free, allows you to automatically link your financial accounts and better protect your identity.`,
    };
  }
  const { introOffer, introPrice, introDuration = 1, introOfferDiscounted, listPrice, effectivePrice } = price;
  if (introOffer) {
    const months = introDuration === 1 ? 'month' : `${introDuration} months`;
    return { text: `Upgrade for ${shown(introPrice)} for the first ${months}. ${benefit}` };
  }
  const monthly = `${shown(effectivePrice)}/month. ${benefit}`;
  if (introOfferDiscounted) return { text: 'Upgrade for', list: shown(listPrice), after: monthly };
  return { text: shown(effectivePrice) === '$' ? benefit : `Upgrade for ${monthly}` };
}
