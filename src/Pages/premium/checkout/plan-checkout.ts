import { computed, Directive, type Signal, signal } from '@angular/core';
import { isExpired, type PaymentMethods } from '../../../../contract/checkout.ts';
import type { CheckoutPlan } from '../../../../contract/plans.ts';
import { isFullUser } from '../../../shared/session/user-session';
import { today } from '../../../shared/util/dates';
import { afterPaint } from '../../../shared/util/when-quiet';
import { CheckoutPage } from './checkout-page';
import { payLabel, paymentPath, planCode } from './checkout-rules';
import type { PaymentForm } from './payment-form';
import {
  ConfirmTrialPaymentIntent,
  CreateOrderWithPaymentMethod,
  Purchase,
  setupSecret,
  SyncMissing,
} from './payments';

/** Buys a plan or starts its trial. It is the base of the checkout page and of all other places that sell a plan. */
@Directive()
export abstract class PlanCheckout extends CheckoutPage {
  protected abstract readonly plan: Signal<CheckoutPlan | undefined>;
  protected abstract readonly methods: Signal<PaymentMethods>;
  /** Members who come through a campaign can buy at its price, even if it is meant for another group. */
  protected abstract readonly skip_group_check: Signal<boolean>;

  protected readonly path = computed(() => {
    const plan = this.plan();
    const has_card = this.methods().methods.some((card) => !isExpired(card, today()));
    return plan && paymentPath(plan, has_card);
  });
  protected readonly is_annual_plan = computed(() => this.plan()?.recurringInterval === 'YEAR');
  protected readonly from_budget = !isFullUser();
  protected readonly planCode = planCode;
  protected readonly payLabel = payLabel;

  /** The card is accepted, and the member still has to link an account. */
  protected readonly show_finicity_screen = signal(false);
  /** An account was linked, so the member isn't asked again. */
  protected readonly synced = signal(false);
  private _answer?: (synced: boolean) => void;

  private readonly _purchase = new Purchase();

  /** Called when the member has linked an account for the trial, or decided not to. */
  protected CallTrialMode(synced: boolean): void {
    this.synced.set(synced);
    this.show_finicity_screen.set(false);
    this._answer?.(synced);
  }

  protected async _Pay(form: PaymentForm): Promise<void> {
    const [plan, path, any_group] = [this.plan(), this.path(), this.skip_group_check()];
    if (!plan || !path) return;
    const { nickname } = plan;
    await this._purchase.Buy(async (requestId) => {
      const { id, is_new } = await form.Method(path.form === 'setup' ? setupSecret : undefined);
      if (path.action !== 'trial') return CreateOrderWithPaymentMethod(plan, id, any_group, requestId);
      if (plan.requiresSync && !(await this._Sync())) throw new SyncMissing();
      return ConfirmTrialPaymentIntent(nickname, is_new ? id : null, is_new ? null : id, any_group, requestId);
    });
  }

  private async _Sync(): Promise<boolean> {
    if (this.synced()) return true;
    const place = this._scroller.element.scrollTop;
    this.show_finicity_screen.set(true);
    this.ScrollToTop();
    const synced = await new Promise<boolean>((resolve) => (this._answer = resolve));
    // The form says above its button what went wrong.
    void afterPaint().then(() => this._scroller.scrollTo({ position: place, timing: 0 }));
    return synced;
  }
}
