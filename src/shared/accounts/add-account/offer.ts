/*
 * Turns a price into the sentence that offers automatic linking. The first match wins: free trial,
 * intro offer, discount, then plain price.
 */
import { priceText } from '../../plans/plan-prices';
import { introText, isMonth, type Price, type PriceText } from '../../plans/price-texts';

const benefit = 'Allows you to automatically link your financial accounts and better protect your identity.';

/** What automatic linking costs members who haven't paid for it. */
export function offer(price: Price): PriceText {
  if (price.freeTrial) {
    const duration = isMonth(price) ? '1 month' : '7-day';
    return {
      text: `Upgrading to Quillfin Premium for ${duration} for free, allows you to automatically link your financial accounts and better protect your identity.`,
    };
  }
  // A price with both intro flags set gets the intro text, because introOffer is tested first.
  const { introOffer, introOfferDiscounted, listPrice, effectivePrice } = price;
  if (introOffer) return { text: `Upgrade for ${introText(price)}. ${benefit}` };
  const monthly = `${priceText(effectivePrice)}/month. ${benefit}`;
  if (introOfferDiscounted) return { text: 'Upgrade for', list: priceText(listPrice), after: monthly };
  // A bare "$" means there is no amount, so only the benefit is shown instead of "Upgrade for
  // $/month."
  return { text: priceText(effectivePrice) === '$' ? benefit : `Upgrade for ${monthly}` };
}
