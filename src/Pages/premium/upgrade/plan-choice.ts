import type { ActivePlanRecord, Interval } from '../../../../contract/plans.ts';
import type { PaidPlan, PlanKey } from '../../../shared/plans/plan-names';
import { centsOf, priceText, savingPercent } from '../../../shared/plans/plan-prices';
import { isMonth, type Price, startTrialText } from '../../../shared/plans/price-texts';

/** The member or visitor who is choosing a plan. */
export interface Chooser {
  plan: PlanKey;
  /** The billing interval of their current plan. */
  active_interval?: Interval;
  /** Plans are sold by the month and by the year. */
  is_combined: boolean;
  /** The member is in a trial and hasn't paid yet. */
  is_trial: boolean;
  is_logged_in: boolean;
  /** The member has to pay an invoice before they can change their plan. */
  is_unpaid?: boolean;
}

/**
 * The label of a plan's button, and what it does: open the checkout, schedule a change, take it back, pay an invoice, or
 * nothing.
 */
export interface Choice {
  label: string;
  does: 'buy' | 'change' | 'keep' | 'pay' | null;
}

const buy = (label: string): Choice => ({ label, does: 'buy' });
const change = (label: string): Choice => ({ label, does: 'change' });
const nothing = (label: string): Choice => ({ label, does: null });

export function choiceFor(card: PaidPlan, price: Price, annual: boolean, who: Chooser): Choice {
  const choice = usualChoice(card, price, annual, who);
  return who.is_unpaid && choice.does ? { label: 'Pay Invoice First', does: 'pay' } : choice;
}

function usualChoice(card: PaidPlan, price: Price, annual: boolean, who: Chooser): Choice {
  const { plan, active_interval, is_combined, is_trial, is_logged_in } = who;
  if (!is_logged_in) return buy(price.freeTrial ? startTrialText(price) : 'Sign Up');
  const switches = is_combined && active_interval !== (annual ? 'YEAR' : 'MONTH');
  if (plan === card) {
    if (!switches) return nothing('Current Plan');
    // During a trial, the new billing interval starts when the trial ends.
    if (annual) return { label: 'Switch to Annual Billing', does: is_trial ? 'change' : 'buy' };
    return change('Switch to Monthly Billing');
  }
  if (plan === 'basic') return buy(price.freeTrial ? startTrialText(price) : 'Upgrade Now');
  if (is_trial) return nothing('Unavailable During Free Trial');
  if (card === 'premium') return change(switches ? 'Downgrade & Switch Billing' : 'Downgrade');
  return buy(switches ? 'Upgrade & Switch Billing' : 'Upgrade Now');
}

type OwnPlan = Pick<
  ActivePlanRecord,
  'effectivePrice' | 'recurringInterval' | 'introOffer' | 'introPrice' | 'introDuration' | 'inTrial'
>;

/**
 * Members keep the price that they started with, so the savings are calculated from that. `monthly` is the current
 * monthly price.
 */
export function ownPrice(price: Price, active: OwnPlan, monthly: Price): Price {
  const { effectivePrice, recurringInterval, introOffer = false, introPrice, introDuration, inTrial } = active;
  const [now, month] = [centsOf(effectivePrice), centsOf(monthly.effectivePrice)];
  return {
    ...price,
    recurringInterval,
    effectivePrice,
    introOffer,
    ...(introPrice && { introPrice, introDuration, introPriceCent: centsOf(introPrice), introSave: 0 }),
    freeTrial: inTrial,
    save: savingPercent(now, centsOf(price.listPrice)),
    ...(price.monthlySave !== undefined && { monthlySave: savingPercent(now, month) }),
  };
}

/** How much the price saves. `own`: the member already pays this price for the plan. */
function savingText(price: Price, own: boolean): string {
  const { introOffer, introSave, introOfferDiscounted, save, monthlySave } = price;
  const percent = (introOffer ? introSave : save) ?? 0;
  if (percent <= 0) return '';
  if (own && monthlySave !== undefined) return monthlySave > 0 ? `SAVING ${monthlySave}% FROM MONTHLY PLAN` : '';
  if (own) return `YOU’RE SAVING ${percent}%`;
  return introOffer || introOfferDiscounted ? `${percent}% OFF` : `SAVE ${percent}%`;
}

export interface PriceLines {
  /** The previous price, crossed out. */
  list?: string;
  amount: string;
  after: string;
  badge: string;
  terms: string;
}

/** All texts about a price on a plan's card. */
export function priceLines(price: Price, annual: boolean, own: boolean): PriceLines {
  const saving = savingText(price, own);
  const { introOffer, introDuration = 1, introPriceCent = 0, freeTrial } = price;
  const amount = priceText(price.effectivePrice);
  if (introOffer) {
    const intro = introPriceCent < 100 ? `${introPriceCent} cents` : priceText(price.introPrice);
    if (introDuration === 1)
      return { amount, after: '/month after that', badge: `First month for ${intro}`, terms: 'cancel anytime' };
    return {
      amount: priceText(price.introPrice),
      after: `/mo for first ${introDuration} months`,
      badge: saving,
      terms: `${amount} after that • cancel anytime`,
    };
  }
  const trial_length = own ? 'free trial' : isMonth(price) ? '1 month free trial' : '7-day free trial';
  return {
    ...(saving && !own && !freeTrial && { list: priceText(price.listPrice) }),
    amount,
    after: freeTrial ? '/month after trial' : '/month',
    badge: freeTrial ? trial_length : saving,
    terms: annual ? 'billed annually, cancel anytime' : 'cancel anytime',
  };
}

/** The label for yearly billing, with the savings compared to monthly billing. It contains markup. */
export const annualLabel = (saving = 0): string =>
  saving > 0 ? `Annual <span class="save-plan qf-tag good">SAVE ${saving}%</span>` : 'Annual';

const holidays = Date.parse('2025-12-15T00:00:00-05:00');
const eastern = 5 * 3_600_000;

interface SaleBanner {
  title: string;
  discount: string;
  end?: string;
}

/** The seasonal offer for people without a plan. It only appears if the actual savings are as high as advertised. */
export function getHolidayBanner(now: number, best_saving: number): SaleBanner | null {
  const day = new Date(now - eastern).toISOString().slice(5, 10);
  if (day >= '11-20' && day <= '12-01' && best_saving >= 60)
    return { title: 'THANKSGIVING SALE', discount: '60% OFF', end: 'Ends Dec 1st at 11:59pm' };
  return now >= holidays && best_saving >= 50 ? { title: 'SPECIAL SAVINGS', discount: 'SAVE 50%' } : null;
}
