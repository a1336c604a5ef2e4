/*
 * Leads a member from the choice of a plan, or directly from its features, through the purchase to
 * the activation. The data given by the opener sets the first screen, the preselected plan and any
 * prices known so far; `LoadPlans` then replaces the prices if the opener asks for it. Titles,
 * prices and button texts are computed from those signals, so they follow each change of plan or
 * screen. `Buy` hands the product to `BuySubscription`, whose status decides whether the third
 * screen opens here or the checkout replaces the page.
 */
import {
  Component,
  computed,
  DestroyRef,
  effect,
  type ElementRef,
  inject,
  linkedSignal,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { navigateTo } from '../../core/navigate';
import { GetActivePlan, GetUpgradePrices } from '../../data/account-data';
import { pageParts } from '../../forms/page-parts';
import { featureGroups } from '../../plans/plan-features';
import type { ShownActivePlan } from '../../plans/plan-prices';
import { SubNavigation } from '../../display/sub-navigation';
import { OverlayContent } from '../../overlay/overlay-content';
import { CurrentPage } from '../../page/current-page';
import { BuySubscription, productOf } from '../buy-subscription';
import { EnrollmentIntercept } from '../enrollment/enrollment-intercept';
import { premiumPlusPrice, price_diff_in_premium_plus } from '../price-difference';
import { PriceLine } from '../price-line';
import { buyText, choiceText, differenceLine, saveText, upgradeLine } from '../../plans/price-texts';
import { FeatureBenefits } from './feature-benefits';
import type { Offer, UpsellData } from './upsell-data';

/** 1 is the choice of a plan, 2 its features, 3 the steps after the purchase. */
type Screen = 1 | 2 | 3;

/**
 * Opens when a member tries to use a feature that isn't in their plan. It names the plan that has it, and leads to the
 * purchase.
 */
@Component({
  selector: 'premium-feature-ov',
  imports: [EnrollmentIntercept, FeatureBenefits, pageParts, PriceLine, SubNavigation],
  templateUrl: 'premium-feature-ov.html',
  styleUrl: 'premium-feature-ov.scss',
  host: { '[class.full]': 'data().show_top_nav' },
})
export class PremiumFeatureOv extends OverlayContent<UpsellData, never> {
  /** Members who already pay can only upgrade to Premium+. Those who have Premium+ see its features. */
  protected readonly selected_plan = linkedSignal((): Offer['plan'] => {
    // A missing current plan counts as Basic. With `premium` both selected and current, the result
    // is `premium_plus`, since that is the only step up.
    const { selected_plan, current_plan = 'basic' } = this.data();
    return selected_plan === 'premium_plus' || current_plan !== 'basic' ? 'premium_plus' : 'premium';
  });
  /**
   * The choice is skipped when the opener asks for the benefits, or when the member already has
   * the highest plan.
   */
  protected readonly first_screen = computed((): Screen => {
    const { show_benefits, current_plan } = this.data();
    return show_benefits || current_plan === 'premium_plus' ? 2 : 1;
  });
  /**
   * Can be set by `_Show`, but starts again when `first_screen` changes.
   */
  protected readonly screen = linkedSignal(() => this.first_screen());
  protected readonly fetchingdata = signal(false);
  protected readonly failed = signal('');
  protected readonly submitting = signal(false);
  /** The plan that the member pays for. */
  private readonly _active = signal<ShownActivePlan | null>(null);
  /**
   * Starts with the opener's prices until `LoadPlans` sets new ones. New overlay data resets it.
   */
  private readonly _offers = linkedSignal(() => givenOffers(this.data()));

  /**
   * An offer without a nickname has no price to buy yet. For a member with Premium, only Premium+
   * remains.
   */
  protected readonly offers = computed(() =>
    this._offers().filter(({ plan, price }) => price.nickname && plan !== this.data().current_plan),
  );
  /**
   * Falls back to the first offer if the selected plan can't be bought, and is undefined while no
   * price is known. The signals that read it therefore need defaults.
   */
  protected readonly offer = computed(
    () => this.offers().find(({ plan }) => plan === this.selected_plan()) ?? this.offers()[0],
  );
  protected readonly is_pay_annually = computed(() => this.offer()?.annual ?? false);
  protected readonly buy_text = computed(() => buyText(this.offer()?.price ?? {}));
  protected readonly price_line = computed(() => {
    if (this.data().current_plan === 'premium') {
      // Reads `_offers`, because `offers` leaves out the current plan, whose price is needed for
      // the difference. The order is that of `givenOffers`: Premium first, then Premium+.
      const [premium = {}, plus = {}] = this._offers().map(({ price }) => price);
      const plans = { QUILLFIN_PREMIUM: { price: premium }, QUILLFIN_PREMIUM_PLUS: { price: plus } };
      return differenceLine(plus, price_diff_in_premium_plus(plans, this._active()));
    }
    return upgradeLine(this.offer()?.price ?? {}, this.is_pay_annually());
  });
  protected readonly featureV2 = computed(() => featureGroups(this.selected_plan()));

  /**
   * For example, the name "Credit lock" without `plural` gives "Credit lock comes with Quillfin
   * Premium" on the first screen. Without a name, only the plan is shown.
   */
  protected readonly title = computed(() => {
    const plan = `Quillfin Premium${this.selected_plan() === 'premium_plus' ? '+' : ''}`;
    if (this.screen() === 2) return `${plan} Features`;
    if (this.screen() === 3) return `Welcome to ${plan}`;
    const { feature_name, plural } = this.data();
    return feature_name ? `${feature_name} ${plural ? 'come' : 'comes'} with ${plan}` : plan;
  });

  /** Members often confuse locking their report with freezing it at every bureau, so explain the difference. */
  protected readonly about_lock = computed(() => /credit lock/i.test(this.data().feature_name ?? ''));

  private readonly _heading = viewChild<ElementRef<HTMLElement>>('heading');

  constructor() {
    super();
    effect(() => {
      // Only the overlay's data may start the loading again. Without `untracked`, signals read
      // inside `LoadPlans` before its first await would do so too.
      if (this.data().fetchowndata) untracked(() => void this.LoadPlans());
    });
    // Taken here rather than in the callback below, because `inject` needs the constructor's
    // context.
    const page = inject(CurrentPage);
    // After a purchase, the page below still has the data of the former plan.
    inject(DestroyRef).onDestroy(() => void (this.screen() === 3 && page.Renew()));
  }

  protected readonly choiceText = choiceText;
  protected readonly price_save_text = ({ price, annual }: Offer): string => saveText(price, annual);

  protected async LoadPlans(): Promise<void> {
    this.fetchingdata.set(true);
    this.failed.set('');
    try {
      // Both requests run at the same time, and if either fails, neither result is used. The
      // active plan only matters for the price of changing from Premium, so others don't wait for
      // it.
      const [prices, active] = await Promise.all([
        GetUpgradePrices(),
        this.data().current_plan === 'premium' ? GetActivePlan() : null,
      ]);
      const { upgradePlans, is_qf_premium_annual } = prices;
      this._active.set(active);
      const premium = upgradePlans.QUILLFIN_PREMIUM;
      const plus = premiumPlusPrice(upgradePlans, active);
      // Uses the field names of `UpsellData`, so `givenOffers` can read loaded prices just like
      // those from the opener.
      const formatted = {
        premium_price: premium.price,
        premium_product: premium.productId,
        is_premium_annual: is_qf_premium_annual,
        premium_plus_price: plus,
        premium_plus_product: plus.appStoreProductId,
        is_premium_plus_annual: plus.recurringInterval === 'YEAR',
      };
      this._offers.set(givenOffers(formatted));
    } catch (failure) {
      // The offers aren't touched on failure, so prices that the opener passed in remain.
      this.failed.set((failure as Error).message);
    } finally {
      this.fetchingdata.set(false);
    }
  }

  protected ShowBenefits(): void {
    this._Show(2);
  }

  /** Returns to the previous screen, or closes the overlay. */
  protected back(): void {
    // If the overlay opened with the features, there is no earlier screen, so it closes. It also
    // closes from the third screen, as the purchase can't be undone by going back.
    if (this.screen() === 2 && this.first_screen() === 1) this._Show(1);
    else this.closeDialog?.();
  }

  /** Continues after the purchase: on the page where the member wanted the feature, or on another one. */
  protected Leave(address: string): void {
    this.closeDialog?.();
    // The same address means that the member is already on that page, which then only needs the
    // new data.
    if (address !== this.data().referrer) navigateTo(address);
  }

  protected async Buy(): Promise<void> {
    const offer = this.offer();
    // Ignores a tap before the price is known or while a purchase is running.
    if (!offer?.price.nickname || this.submitting()) return;
    // The offer's own product id takes precedence over the one in its price, but an empty one
    // doesn't erase it. Outside the iPhone app, `productOf` returns the nickname in either case.
    await this._BuySub(productOf({ ...offer.price, ...(offer.product && { appStoreProductId: offer.product }) }));
  }

  private async _BuySub(productId: string): Promise<void> {
    this.submitting.set(true);
    const { referrer, view_id } = this.data();
    // An error becomes a status, so that the button is enabled again below. `failed` and `pending`
    // both keep the current screen for another attempt.
    const status = await BuySubscription(productId, referrer, false, null, false, view_id).catch(() => 'failed');
    // The checkout is about to open. The button stays disabled, because a second tap would buy the plan twice.
    if (status === 'redirect') return;
    this.submitting.set(false);
    if (status === 'completed') this._Show(3);
  }

  /**
   * Moves the focus to the heading, so that keyboard and screen reader users don't stay on a
   * button of the former screen.
   */
  private _Show(screen: Screen): void {
    this.screen.set(screen);
    this._heading()?.nativeElement.focus();
  }
}

/**
 * Always returns both plans in this order, on which `price_line` relies. A missing price becomes
 * an empty object, which `offers` then leaves out.
 */
const givenOffers = (data: UpsellData): Offer[] => [
  {
    plan: 'premium',
    name: 'Premium',
    price: data.premium_price ?? {},
    annual: data.is_premium_annual ?? false,
    product: data.premium_product,
  },
  {
    plan: 'premium_plus',
    name: 'Premium+',
    price: data.premium_plus_price ?? {},
    annual: data.is_premium_plus_annual ?? false,
    product: data.premium_plus_product,
  },
];
