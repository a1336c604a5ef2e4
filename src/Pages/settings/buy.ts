import { Component, computed, linkedSignal, signal, viewChild } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { RouterLink } from '@angular/router';
import type { PaymentMethods } from '../../../contract/checkout.ts';
import type { CheckoutPlan } from '../../../contract/plans.ts';
import { API } from '../../shared/api/api';
import { Cookies } from '../../shared/core/cookies';
import { inAppPath, navigateTo } from '../../shared/core/navigate';
import { ClearUpgradePlan, GetPlan } from '../../shared/data/account-data';
import { accepted } from '../../shared/data/data-module';
import { MoneyFigure } from '../../shared/display/money-figure';
import { Plume } from '../../shared/display/plume';
import { FieldMessage } from '../../shared/forms/field-message';
import { Switch } from '../../shared/forms/toggles/switch';
import { ngModalDialog } from '../../shared/overlay/modal-dialog';
import { PageHead } from '../../shared/page/page-head';
import { type Address, pageRoutes, redirectTo, RouteGuard } from '../../shared/page/route-guard';
import { openUpsell } from '../../shared/premium/open-upsell';
import { EnrollmentIntercept } from '../../shared/premium/enrollment-intercept';
import { breakdown, payLabel, paymentPath, planCode, shownPrice } from '../premium/checkout/checkout-rules';
import { CheckoutPage } from '../premium/checkout/checkout-page';
import { PayEnd } from '../premium/checkout/pay-end';
import { PaymentChoice } from '../premium/checkout/payment-choice';
import {
  ConfirmTrialPaymentIntent,
  CreateOrderWithPaymentMethod,
  Purchase,
  setupSecret,
} from '../premium/checkout/payments';
import { Processing } from '../premium/checkout/processing';
import { GetPlanPrices, type PlanPrices } from '../premium/plan-prices';

interface BuyData {
  /** The price that was asked for, and that of the other interval. None when the member can't have it. */
  plans: CheckoutPlan[];
  prices: PlanPrices;
  methods: PaymentMethods;
  is_campaign: boolean;
  from_signup: boolean;
  /** Where the member goes afterwards. */
  forward_to: string;
}

/** The name of a price, from the Base64 that addresses carry. */
function nicknameOf(param: string): string {
  try {
    return new TextDecoder().decode(Uint8Array.from(atob(param), (sign) => sign.charCodeAt(0)));
  } catch {
    return '';
  }
}

class BuyGuard extends RouteGuard<BuyData> {
  override readonly own_account_only = true;

  async onEnter({ query }: Address): Promise<BuyData> {
    const { plan: param = '', plantype = '', ref, signup } = query as Record<string, string | undefined>;
    if (plantype === 'basic') redirectTo('');
    const is_campaign = Boolean(Cookies.get('cy_promo_plan'));
    const [prices, methods] = await Promise.all([
      GetPlanPrices(),
      API.fetchV2({ action: 'payments/GetPaymentMethods', retry: 2 }).then(accepted),
    ]);
    // Who has just signed up comes with the kind of plan only.
    const of_type = prices.upgradePlans[plantype === 'premiumplus' ? 'QUILLFIN_PREMIUM_PLUS' : 'QUILLFIN_PREMIUM'];
    const nickname = nicknameOf(param) || of_type.price.nickname || '';
    const product = Object.values(prices.upgradePlans).find(({ price, price2 }) =>
      [price.nickname, price2?.nickname].includes(nickname),
    );
    const other = [product?.price.nickname, product?.price2?.nickname].find((name) => name && name !== nickname);
    const asked = await Promise.all([nickname, ...(other ? [other] : [])].map((name) => GetPlan(name, is_campaign)));
    return {
      plans: asked[0] ? asked.filter((one) => one !== undefined) : [],
      prices,
      methods,
      is_campaign,
      from_signup: signup === '1',
      forward_to: inAppPath(ref) ?? (signup === '1' ? '/' : '/settings/billing'),
    };
  }
}

/** The checkout of a plan. */
@Component({
  selector: 'buy-page',
  imports: [
    EnrollmentIntercept,
    FieldMessage,
    MatButton,
    MoneyFigure,
    ngModalDialog,
    PageHead,
    PayEnd,
    PaymentChoice,
    Plume,
    Processing,
    RouterLink,
    Switch,
  ],
  templateUrl: 'buy.html',
  styleUrl: '../premium/checkout/checkout.scss',
})
export class BuyPage extends CheckoutPage<BuyData> {
  protected readonly plan = linkedSignal(() => this.data().plans[0]);
  protected readonly other_plan = computed(() => this.data().plans.find((one) => one !== this.plan()));
  protected readonly is_monthly_plan = computed(() => this.plan()?.recurringInterval !== 'YEAR');
  protected readonly path = computed(() => {
    const plan = this.plan();
    return plan && paymentPath(plan, this.data().methods.methods.length > 0);
  });
  protected readonly breakdown = computed(() => {
    const plan = this.plan();
    if (!plan || plan.isUpgrade || this.path()?.action !== 'order') return [];
    return breakdown(shownPrice(this.data().prices.upgradePlans, plan.nickname));
  });
  protected readonly details_exanded = signal(false);
  protected readonly planCode = planCode;
  protected readonly payLabel = payLabel;

  private readonly _purchase = new Purchase();
  private readonly _overlay = viewChild.required(ngModalDialog);

  /** Where the other interval isn't open to the member, there is no switch. */
  protected TogglePlanInterval(monthly: boolean): void {
    const other = this.other_plan();
    if (other && monthly !== this.is_monthly_plan()) this.plan.set(other);
  }

  protected ToggleDetails(): void {
    this.details_exanded.update((open) => !open);
  }

  protected OpenPremiumBenefit(plan: CheckoutPlan): void {
    const selected_plan = planCode(plan) === 'QUILLFIN_PREMIUM_PLUS' ? 'premium_plus' : 'premium';
    void openUpsell(this._overlay(), '', { show_benefits: true, selected_plan });
  }

  protected OnRedirect(): void {
    navigateTo(this.data().forward_to, { method: 'replace' });
  }

  protected async _Pay(): Promise<void> {
    const [plan, path] = [this.plan(), this.path()];
    if (!plan || !path) return;
    const { nickname } = plan;
    const { is_campaign } = this.data();
    await this._purchase.Buy(async (requestId) => {
      const method = await this._choice()?.Method(path.action === 'trial' ? setupSecret : undefined);
      if (!method) throw new Error('Nothing to pay with');
      const { id, is_new } = method;
      return path.action === 'trial'
        ? ConfirmTrialPaymentIntent(nickname, is_new ? id : null, is_new ? null : id, is_campaign, requestId)
        : CreateOrderWithPaymentMethod(nickname, id, is_campaign, requestId);
    });
  }

  /** It costs nothing now, and follows when the time that is paid for ends. */
  protected async ChangePlan({ nickname }: CheckoutPlan): Promise<void> {
    await this._Run(async () => {
      const data = { action: 'direct-change-to-plan', nickname } as const;
      accepted(await API.fetch({ data, encryptprops: ['nickname'], events: false }));
      ClearUpgradePlan();
      navigateTo('/settings/billing', { method: 'replace' });
    });
  }
}

export const RoutePageModule = pageRoutes(BuyPage, BuyGuard);
