/*
 * Leads a member through opening a credit account, one screen at a time. `Next` calls the method
 * for the current screen, which sends its request through the shared `opening` draft and moves on
 * if it was accepted. `_Forward` puts the screen being left on the `prev_screens` stack and
 * `onBack` takes it off again, while `_Show` does the switch and its animation for both. The guard
 * turns away members on the free plan, on an account that isn't their own or with a credit account
 * already, and deciphers the phone number for the page.
 */
import { Component, computed, DestroyRef, inject, linkedSignal, signal, untracked } from '@angular/core';
import back from '@phosphor-icons/core/regular/arrow-left.svg';
import type { CheckingAccount, CreditAccountOpening } from '../../../../contract/credit-builder.ts';
import { openLinking } from '../../../shared/accounts/open-linking';
import { API } from '../../../shared/api/api';
import type { Once } from '../../../shared/change/change';
import { draft } from '../../../shared/change/draft';
import { pageParts } from '../../../shared/forms/page-parts';
import { CurrentPage } from '../../../shared/page/current-page';
import { settings } from '../../../shared/core/settings';
import { accepted } from '../../../shared/data/data-module';
import { onFreePlan } from '../../../shared/plans/plan-names';
import { formValue } from '../../../shared/forms/form-value';
import { Radio } from '../../../shared/forms/toggles/radio';
import { AppContainer, dialogHost } from '../../../shared/overlay/modal-dialog';
import { pageRoutes, redirectTo, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { wait } from '../../../shared/util/turns';
import { isOnOwnAccount } from '../../../shared/session/user-session';
import { AccountLogo } from './account-logo';
import { CheckingAccounts } from './checking-accounts';
import { loadFromTop } from './credit-builder-data';
import { phoneDisplay, ResolveScreenFromCreditAccountStatus, type Screen } from './opening';
import { deciphered, tellRefused } from './payment-actions';
import { AutopayDayValues } from './payment-calendar';
import { WaitingOv } from './waiting-ov';

class CreditBuilderConfirmAccountGuard extends RouteGuard<CreditAccountOpening> {
  override readonly access = 'full';

  async onEnter(): Promise<CreditAccountOpening> {
    if (onFreePlan() || !isOnOwnAccount()) redirectTo('credit-builder');
    const action = 'creditaccount/opening';
    const opening = accepted(await API.fetchV3({ method: 'GET', action, retry: 1, silent: true }));
    if (opening.hasAccount) redirectTo('credit-builder');
    const { phoneNumber } = opening.payload;
    // An empty phone number is passed on as it is, since there is nothing to decipher. The page
    // then asks the member to add one.
    return { ...opening, payload: { ...opening.payload, phoneNumber: phoneNumber && (await deciphered(phoneNumber)) } };
  }
}

/**
 * Typed by `Screen`, so a new screen doesn't compile until it has a title.
 */
const titles: Record<Screen, string> = {
  confirm: 'Confirm your information',
  terms: 'Account terms',
  account: 'Checking account',
  payment: 'Payments',
  success: 'You’re all set',
  money: 'Credit Account',
};

/**
 * Milliseconds that a change of screen counts as running. `onBack` ignores taps for that long.
 */
const animation = 300;
/** Milliseconds until a new account is ready. */
const preparing = 5_000;

/**
 * The request of one screen. The draft supplies `once`, which has to be passed on to the call.
 */
type Ask = (once: Once) => Promise<unknown>;

/**
 * Opens the Quillfin Credit Account in several steps. Members who left return to the first step that isn't complete.
 */
@Component({
  selector: 'credit-builder-confirm-account-page',
  imports: [AccountLogo, CheckingAccounts, pageParts, Radio],
  templateUrl: 'credit-builder-confirm-account.html',
  styleUrls: ['forms.scss', 'credit-builder-confirm-account.scss'],
})
export class CreditBuilderConfirmAccountPage extends VelmoraPage<CreditAccountOpening> {
  protected readonly back = back;
  protected readonly support = settings.support;

  /** Only the first data decides which screen is shown. When the page loads new data, the screen stays. */
  protected readonly screen = linkedSignal<CreditAccountOpening, Screen>({
    source: this.data,
    // `before.value` includes what `_Show` has set. If the member has moved on to 'account' and
    // links a bank there, the reload keeps 'account' even if the status would resolve to an
    // earlier screen.
    computation: ({ status }, before) => before?.value ?? ResolveScreenFromCreditAccountStatus(status),
  });
  protected readonly title = computed(() => titles[this.screen()]);
  /**
   * The screens to go back through, the latest last. It starts empty even if the member resumes in
   * the middle, so going back from there leaves the page.
   */
  protected readonly prev_screens = signal<Screen[]>([]);
  protected readonly should_animate = signal(false);
  protected readonly reverse_anim = signal(false);
  protected readonly opening = draft({
    // The days are read untracked so that a reload, such as after linking an account, doesn't make
    // the start values depend on the new days.
    start: () => ({
      terms_aggreed: false,
      payment_terms_agreed: false,
      auto_pay: true,
      typeSelected: untracked(this.days).values[0] ?? '',
    }),
    // One draft serves all screens, so a problem is reported just for the screen being shown.
    // Otherwise the unticked payment terms would already block the first step.
    check: ({ terms_aggreed, payment_terms_agreed }) => {
      const screen = this.screen();
      const phone = this.cell_phone() ? 'Please verify your phone number.' : 'Please add your phone number.';
      const needs_phone = screen === 'confirm' && (!this.cell_phone() || this.phone_unverified());
      return {
        form: needs_phone ? phone : '',
        terms_aggreed: screen === 'terms' && !terms_aggreed ? 'Please agree to the terms first.' : '',
        payment_terms_agreed:
          screen === 'payment' && !payment_terms_agreed ? 'Please agree to the payment terms first.' : '',
      };
    },
    /** Each screen passes its own call. */
    send: (_, once, ask: Ask) => ask(once),
    says: () => ['this step', 'was saved'],
    refused: tellRefused('This was not saved'),
  });
  protected readonly back_title = signal('Back');

  protected readonly payload = computed(() => this.data().payload);
  /**
   * Starts with the loaded number and can be overwritten by `EditPhone`. New data replaces it
   * again, as it does with `phone_unverified`.
   */
  protected readonly cell_phone = linkedSignal(() => this.payload().phoneNumber);
  protected readonly phone_display = computed(() => phoneDisplay(this.cell_phone()));
  protected readonly phone_unverified = linkedSignal(() => !this.data().phoneVerified);
  /**
   * An unknown age counts as 0, so it is treated as too young: with a minimum of 18, both null and
   * 17 are ineligible.
   */
  protected readonly ineligible_for_account = computed(() => (this.data().age ?? 0) < this.data().minimumAge);

  protected readonly accounts = computed(() => this.data().accounts);
  protected readonly synced_checking_accounts = computed(() =>
    this.accounts().filter((account) => !account.syncStopped),
  );
  protected readonly stop_synced_checking_accounts = computed(() =>
    this.accounts().filter((account) => account.syncStopped),
  );
  /** The member has accounts, but none that can be used for payments. */
  protected readonly sync_issue = computed(() => !!this.accounts().length && !this.synced_checking_accounts().length);
  /**
   * Prefers the account already stored in the status, then the first one that still syncs. `||`
   * makes an empty stored id fall through to that one too. If nothing is left, the id is empty and
   * `ConfirmAccount` does nothing.
   */
  protected readonly selected_account = formValue(
    () => this.data().status.financialAccountId || (this.synced_checking_accounts()[0]?.id ?? ''),
  );
  protected readonly selected = computed(() => this.accounts().filter(({ id }) => id === this.selected_account()));

  protected readonly days = computed(() => AutopayDayValues(this.data().autopayDays));

  /**
   * An empty label means that there is no next step: on the last screens, for a member who is too
   * young, or without a synced account to pay from.
   */
  protected readonly next_label = computed(() => {
    const screen = this.screen();
    if (screen === 'payment') return 'Open My Account';
    if (screen === 'account') return this.synced_checking_accounts().length ? 'Continue' : '';
    return screen === 'terms' || (screen === 'confirm' && !this.ineligible_for_account()) ? 'Continue' : '';
  });

  private readonly _dialog = dialogHost();
  /** For the dialog that closes by itself, so that it never closes another one. */
  private readonly _waiting = dialogHost();
  private readonly _destroy = inject(DestroyRef);
  private readonly _page = inject(CurrentPage);

  protected onBack(force_to_main = false): void {
    // A request that is under way would move the page forward after the member had gone back.
    if (this.opening.busy()) return;
    // After these screens there is no step to return to, so going back leaves for the dashboard.
    if (force_to_main || ['success', 'money'].includes(this.screen())) return this._GoToCreditAccount();
    // Ignores a second tap during the animation, because it was meant for the previous screen.
    if (this.should_animate()) return;
    const before = this.prev_screens().at(-1);
    if (!before) return this._GoToCreditAccount();
    this.prev_screens.update((screens) => screens.slice(0, -1));
    this._Show(before, true);
  }

  protected Next(): Promise<void> | void {
    const screen = this.screen();
    if (screen === 'confirm') return this.ConfirmInfo();
    if (screen === 'terms') return this.ConfirmTerms();
    if (screen === 'account') return this.ConfirmAccount();
    if (screen === 'payment') return this.ConfirmPayment();
  }

  protected async EditPhone(): Promise<void> {
    // Loaded when it is needed, so members who don't edit their phone number don't download it.
    const { TwoStepsVerification } = await import('../../../shared/settings/two-steps-verification');
    const result = await this._dialog.Ask(
      TwoStepsVerification,
      {
        phone: { number: this.cell_phone(), code: '' },
        confirm: false,
        noremove: true,
        failed: () => undefined,
        type: 'settings',
      },
      { withclose: true },
    );
    const phone = result?.phone.trim();
    // A closed dialog gives no result, and an empty number is ignored as well. The known number
    // and its state then stay.
    if (!phone) return;
    this.cell_phone.set(phone);
    // Lifts the problem that `check` reports on the first screen, so the member can continue.
    this.phone_unverified.set(false);
  }

  protected async ConfirmInfo(): Promise<void> {
    if (this.opening.busy() || this.ineligible_for_account()) return;
    const action = 'creditaccount/ConfirmInfo';
    if (await this._Submit((once) => API.fetchV3({ method: 'POST', action, ...once }))) this._Forward('terms');
  }

  protected async ConfirmTerms(): Promise<void> {
    if (this.opening.busy() || this.ineligible_for_account()) return;
    const action = 'creditaccount/StoreUserAgreement';
    // A flagged member goes to 'money' and skips choosing an account and setting up payments. The
    // flag comes from the data loaded earlier, not from the answer to this request.
    if (await this._Submit((once) => API.fetchV3({ method: 'POST', action, ...once })))
      this._Forward(this.data().status.kycAmlFlagged ? 'money' : 'account');
  }

  protected async ConfirmAccount(): Promise<void> {
    const financialAccountId = this.selected_account();
    if (this.opening.busy() || !financialAccountId) return;
    const action = 'creditaccount/ChooseAccount';
    const data = { financialAccountId };
    if (await this._Submit((once) => API.fetchV3({ method: 'POST', action, data, ...once }))) this._Forward('payment');
  }

  protected async ConfirmPayment(): Promise<void> {
    if (this.opening.busy() || this.ineligible_for_account()) return;
    // Checked before the waiting dialog opens, so that it doesn't cover the message about terms
    // that weren't agreed to.
    if (!this.opening.check()) return;
    const { auto_pay: autopayOptIn, typeSelected } = this.opening();
    // The day is sent along with autopay and left out without it: '15' gives { autopayOptIn: true,
    // autopayDay: 15 }, while a declined autopay gives { autopayOptIn: false }, because spreading
    // false adds nothing.
    const data = { autopayOptIn, ...(autopayOptIn && { autopayDay: Number(typeSelected) }) };
    const action = 'creditaccount/StorePaymentInfo';
    this.OpenSyncOverlay();
    // The wait is part of what the draft sends, so the step isn't finished until 5 seconds after
    // the answer. If the request throws, the wait is skipped.
    const opened = await this._Submit(async (once) => {
      await API.fetchV3({ method: 'POST', action, data, ...once });
      await wait(preparing);
    });
    // Closed after a refusal too, before the result is looked at, because the member can't close
    // this dialog.
    await this._waiting.Close();
    // The page may have been left during the wait, and then there is no screen to move on to.
    if (!opened || this._destroy.destroyed) return;
    this._Forward('success');
    this.back_title.set('Credit Account Dashboard');
  }

  protected OpenSyncOverlay(): void {
    const data = { title: 'Opening your account', text: 'This takes a few seconds.' };
    this._waiting.Open(WaitingOv, data, { withclose: false });
  }

  protected SelectAccount(id: string): void {
    this.selected_account.set(id);
  }

  protected SyncCheckingAccount(): Promise<void> {
    return this.LinkAccount();
  }

  protected async LinkAccount(account?: CheckingAccount, fix = false): Promise<void> {
    const from = account
      ? {
          budgetingId: account.id,
          tradelineLogicalId: account.tradeLineLogicalId,
          qfLoanType: account.tradeLineUserData.qfLoanType,
        }
      : { qfLoanType: 'Bank Account' };
    const options = { fix, returnTo: '/credit-builder/confirm-account' };
    // Reloads so that the new or repaired account appears in the list. The screen stays where it
    // was.
    if (await openLinking(this._dialog, from, options)) await this.RefreshPage();
  }

  protected async RefreshPage(): Promise<void> {
    await loadFromTop(() => this.DataRetry());
  }

  private _GoToCreditAccount(): void {
    this._page.BackTo('/credit-builder');
  }

  /** Returns true if the service accepted the data. After a refusal, the same screen stays. */
  private async _Submit(ask: Ask): Promise<boolean> {
    // Compares with null because an accepted request may have no answer. The one in
    // `ConfirmPayment` ends with undefined, which a plain truth test would take for a refusal.
    return (await this.opening.send(ask)) !== null;
  }

  private _Forward(next: Screen): void {
    // Has to run before `_Show`, which replaces the current screen. From 'confirm' to 'terms', the
    // stack becomes ['confirm'].
    this.prev_screens.update((screens) => [...screens, this.screen()]);
    this._Show(next, false);
  }

  private _Show(screen: Screen, back: boolean): void {
    this.reverse_anim.set(back);
    this.should_animate.set(true);
    this.screen.set(screen);
    AppContainer()?.scrollTo({ top: 0 });
    // Both flags are cleared together once the animation is over, which also lets `onBack` react
    // again.
    setTimeout(() => {
      this.should_animate.set(false);
      this.reverse_anim.set(false);
    }, animation);
  }
}

export const RoutePageModule = pageRoutes(CreditBuilderConfirmAccountPage, CreditBuilderConfirmAccountGuard);
