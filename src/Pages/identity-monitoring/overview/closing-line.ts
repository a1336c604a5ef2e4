/*
 * Chooses the words for an upgrade button from a price: a free trial wins over an intro or
 * discounted offer, and without either the text names no price.
 */
import { offerLine, type Price, type PriceText, trialText } from '../../../shared/plans/price-texts';

/** The offer, worded for a button. */
export function closingLine(price: Price): PriceText {
  if (price.freeTrial) {
    const length = trialText(price) === 'one-month' ? '1-Month' : '7-Day';
    return { text: `Start Your Free ${length} Trial` };
  }
  // The copy with save set to 0 keeps the percentage out: a list price of $9.99 and an effective
  // price of $4.99 give “Upgrade for”, $9.99 and $4.99/month, even if save was 50.
  if (price.introOffer || price.introOfferDiscounted) return offerLine({ ...price, save: 0 }, false);
  return { text: 'Upgrade to Premium' };
}
