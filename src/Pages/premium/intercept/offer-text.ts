/*
 * Puts a plan's price into words: a sentence for the offer and a short badge for the savings.
 * offerText returns at the first case that fits, so the order of its branches decides what a price
 * with several advantages mentions.
 */
import { priceText } from '../../../shared/plans/plan-prices';
import { isMonth, type Price, type PriceText } from '../../../shared/plans/price-texts';

/** A sentence about the price of Premium for new members. */
export function offerText(price: Price, annual: boolean): PriceText {
  const { introDuration = 1, save, monthlySave, listPrice } = price;
  const amount = priceText(price.effectivePrice);
  const year = priceText(price.effectiveYearPrice);
  const intro = priceText(price.introPrice);
  const end = 'Cancel anytime.';

  if (price.freeTrial) {
    // There are just two wordings: a trial that isMonth accepts, such as one of 28 days, is called
    // 1 month, and the others 7 days.
    const month = isMonth(price);
    if (!annual)
      return { text: `Try Premium for free for ${month ? '1 month' : '7 days'}, then only ${amount}/month. ${end}` };
    const start = month ? 'Try Premium free for 1 month.' : 'Try Premium for free for 7 days.';
    return { text: `${start} After that, it's ${amount}/month (billed annually at ${year}). ${end}` };
  }
  if (price.introOffer) {
    if (introDuration === 1)
      return { text: `Try Premium for just ${intro} for the first month, ${amount}/month after that. ${end}` };
    // Twelve months at the introductory price fill the billed year, so no later price is
    // mentioned.
    if (introDuration === 12) return { text: `Try premium for just ${intro}/month (billed annually). ${end}` };
    return {
      text: `Try Premium for just ${intro}/month for first ${introDuration} months. ${amount} after that. ${end}`,
    };
  }
  const billed = annual ? ' (billed annually)' : '';
  if (save)
    return {
      text: 'Try premium for just',
      list: priceText(listPrice),
      after: `${amount}/month${billed}. ${end}`,
    };
  // With monthly billing, monthlySave is ignored and the plain sentence below is used.
  if (annual && monthlySave)
    return {
      text: `Try Premium for just ${amount}/month (billed annually at ${year}). SAVE ${monthlySave}%. ${end}`,
    };
  return { text: `Try premium for just ${amount}/month${billed}. ${end}` };
}

/** The savings, shown beside the plan's name. */
export function badgeText({ save, monthlySave }: Price, annual: boolean): string {
  // A save of 35 gives “35% OFF” annually and “SAVE 35%” monthly. It wins over monthlySave, and 0
  // counts as no saving.
  if (save) return annual ? `${save}% OFF` : `SAVE ${save}%`;
  return annual && monthlySave ? `SAVE ${monthlySave}%` : '';
}
