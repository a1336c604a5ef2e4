import { Component, computed, DestroyRef, inject, input, type OnInit, output, signal } from '@angular/core';
import check from '@phosphor-icons/core/regular/check-circle.svg';
import warning from '@phosphor-icons/core/regular/warning-circle.svg';
import type { UspsMonitoring } from '../../../../contract/identity.ts';
import type { PlanActivation } from '../../../../contract/plans.ts';
import { API, HttpFailure } from '../../api/api';
import { ownId } from '../../api/own-id';
import { Cookies } from '../../core/cookies';
import { importModule } from '../../core/page-modules';
import { captureException } from '../../core/report';
import { LocalStorage } from '../../core/stored';
import { ClearUpgradePlan } from '../../data/account-data';
import { pageParts } from '../../forms/page-parts';
import type { SoldPlan } from '../../plans/plan-prices';
import { ProfileFetch } from '../../data/profile-data';
import { dialogHost, type ngModalDialog } from '../../overlay/modal-dialog';
import { isFullUser } from '../../session/user-session';
import { isNativeApp } from '../../util/platform';
import { wait } from '../../util/turns';
import { UspsAddress } from '../usps-address';
import { type ActivationEntry, activationEntries, activationErrorTitle, canFixAddress, usps } from './activation';
import { BudgetUpgradeOverlay } from './budget-upgrade';

type Screen = 'need-sync' | 'payment-success' | 'activiting-features' | 'error' | 'sync-account' | 'sync-success';

/** The module `accounts/open-linking`. This folder may not import it directly, so it is loaded by its path. */
interface Linking {
  link(host: ngModalDialog, data: object): Promise<boolean>;
}

declare global {
  interface Window {
    /** Read by the website's analytics. */
    dataLayer?: object[];
  }
}

/** How long each step stays visible at least, in milliseconds. */
const step_time = 900;
const pause = (): Promise<void> => wait(step_time);

/** Follows a purchase: activates the plan's features, and offers to link an account that they need. */
@Component({
  selector: 'enrollment-intercept',
  imports: [BudgetUpgradeOverlay, pageParts, UspsAddress],
  templateUrl: 'enrollment-intercept.html',
  styleUrl: 'enrollment-intercept.scss',
})
export class EnrollmentIntercept implements OnInit {
  readonly plan_type = input.required<SoldPlan>();
  readonly from_signup = input(false);
  readonly from_promo = input(false);
  /** The buyer has a light account, without a credit report. */
  readonly from_budget = input(false);
  /** The trial only begins once the member has linked an account. */
  readonly need_sync_first = input(false);
  /** The price of that trial. */
  readonly price_nickname = input<string>();
  /** The member has just linked an account. */
  readonly skip_sync = input(false);
  /** Continues automatically after the activation, without further questions. */
  readonly auto_redirect = input(false);
  /** The page that the member came from. */
  readonly referrer = input<string | null>();

  /** Emits when the plan is active. */
  readonly onDone = output();
  readonly onRedirect = output<true>();
  /** Emits whether an account was linked. */
  readonly onFinicityDone = output<boolean>();
  /** The member has finished. Emits the address to open next. */
  readonly onLeave = output<string>();

  protected readonly activation_screen = signal<Screen>('payment-success');
  /** The member has linked accounts already, so they aren't asked to link one. */
  private readonly _linked = signal(false);
  /** The page to which they return in the end. */
  protected readonly back_to = computed(() => (!this.from_budget() && this.referrer()) || null);
  protected readonly activation_errors = signal<ActivationEntry[]>([]);
  protected readonly activation_error_count = computed(() => this._failed().length);
  protected readonly activation_error_title = computed(() =>
    activationErrorTitle(this.plan_type(), this.activation_error_count()),
  );
  protected readonly activation_error_fixable = computed(
    () => this.show_usps_address_form() && this._failed().some(({ key }) => key === usps),
  );
  protected readonly show_usps_address_form = signal(false);
  protected readonly technical_error = signal(false);
  protected readonly loading_sync = signal(false);
  protected readonly budget_singup_finished = signal(false);

  protected readonly activated = computed(() => this.activation_errors().filter((feature) => !feature.error_status));
  /** Leaves out an address that the member can correct, because it has its own section. */
  protected readonly failed = computed(() =>
    this._failed().filter(({ key }) => key !== usps || !this.activation_error_fixable()),
  );
  protected readonly address = computed(() =>
    this.activation_error_fixable() ? this._failed().find(({ key }) => key === usps) : undefined,
  );
  protected readonly addresses = signal<UspsMonitoring | null>(null);
  protected readonly to_dashboard = computed(() => this.from_promo() && this.from_signup() && !this.from_budget());

  protected readonly check = check;
  protected readonly warning = warning;

  private readonly _failed = computed(() => this.activation_errors().filter(({ error_status }) => error_status));
  private readonly _dialog = dialogHost();
  private _gone = false;

  constructor() {
    inject(DestroyRef).onDestroy(() => {
      this._gone = true;
      // The plan was bought, even if some features don't work yet.
      if (this.activation_screen() === 'error') this._Keep();
    });
  }

  ngOnInit(): void {
    if (this.need_sync_first()) return this.activation_screen.set('need-sync');
    if (!isNativeApp()) window.dataLayer?.push({ event: 'premium-sign-up', id: LocalStorage.get('pub_id') });
    void this.Activate();
  }

  protected async Activate(): Promise<void> {
    this.technical_error.set(false);
    this.activation_screen.set('payment-success');
    const activation = this._Ask();
    await pause();
    this.activation_screen.set('activiting-features');
    const [answer] = await Promise.all([activation, pause()]);
    if (!answer?.activated) return this.technical_error.set(true);
    this._linked.set(answer.linked);
    this.activation_errors.set(activationEntries(this.plan_type(), answer));
    this.addresses.set(answer.usps ?? null);
    this.show_usps_address_form.set(canFixAddress(answer));
    this.ChangeActivationErrorScreen();
  }

  private async _Ask(): Promise<PlanActivation | null> {
    try {
      const data = { productName: this.plan_type() };
      return await API.fetchV2({ action: 'payments/ActivatePlan', data, retry: 2, events: false, ...ownId() });
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      return null;
    }
  }

  protected ChangeActivationErrorScreen(): void {
    const [first, ...more] = this._failed();
    if (!first) return this.Finish();
    this.activation_screen.set('error');
    if (!more.length) this.ActivationErrorContentExpand(first.key);
  }

  protected ActivationErrorContentExpand(key: string): void {
    this._Change(key, { content_expand: true });
  }

  /** Called after the member has chosen another address. If that is wrong too, the error stays. */
  protected AddressSaved(saved: UspsMonitoring): void {
    this.addresses.set(saved);
    if (saved.errorStatus) return;
    this._Change(usps, { error_status: false });
    if (!this.activation_error_count()) this.Finish();
  }

  private _Change(key: string, change: Partial<ActivationEntry>): void {
    this.activation_errors.update((all) =>
      all.map((feature) => (feature.key === key ? { ...feature, ...change } : feature)),
    );
  }

  protected Finish(): void {
    this._Keep();
    if (this._gone) return;
    if (!this.auto_redirect()) this._Show(this.skip_sync() || this._linked() ? 'sync-success' : 'sync-account');
    this.onDone.emit();
    if (this.auto_redirect()) this.onRedirect.emit(true);
  }

  /** Updates the stored plan for the rest of the app, even if the member has left this page. */
  private _Keep(): void {
    Cookies.remove('cy_promo_plan');
    ClearUpgradePlan();
  }

  private _Show(screen: 'sync-account' | 'sync-success'): void {
    this.activation_screen.set(screen);
    this.budget_singup_finished.set(screen === 'sync-success' && this.from_budget());
  }

  protected async OpenFinictyLinkage(
    issuer?: string,
    tradelineLogicalId?: string,
    budgetingId?: string,
    qfLoanType?: string,
  ): Promise<void> {
    if (this.loading_sync()) return;
    this.loading_sync.set(true);
    const linked = await this._Link({ issuer, tradelineLogicalId, budgetingId, qfLoanType });
    this.loading_sync.set(false);
    if (this._gone) return;
    if (linked && !this.need_sync_first()) this._Show('sync-success');
    this.onFinicityDone.emit(linked);
  }

  private async _Link(from: object): Promise<boolean> {
    try {
      const { link } = await importModule<Linking>('shared:/accounts/open-linking');
      const data = { ...from, priceNickname: this.price_nickname(), getlinking: true, syncmore: !isFullUser() };
      if (!(await link(this._dialog, data))) return false;
      // Linked accounts change the member's profile, so load it again before the next page needs it.
      await ProfileFetch(true).catch(() => undefined);
      return true;
    } catch (failure) {
      captureException(failure);
      return false;
    }
  }

  protected LightUserAction(type: 'full' | 'later'): void {
    if (type === 'full') this.onLeave.emit('/join');
    else this.GetStarted();
  }

  protected GetStarted(): void {
    this.onLeave.emit(this.back_to() ?? (this.to_dashboard() ? '/dashboard' : '/spending'));
  }

  protected Later(): void {
    if (this.from_budget()) this._Show('sync-success');
    else this.GetStarted();
  }
}
