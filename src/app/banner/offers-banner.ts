/*
 * Lets the member fill in or confirm expenses, rent and home ownership, and confirm or change
 * their income. The current values come from the profile input. The expenses go through a draft, a
 * plain confirmation of the income through a change, and a new income through a dialog that is
 * loaded on demand. Each of these paths emits onDone only after a truthy result, so closing the
 * dialog without saving leaves the banner as it is.
 */
import { Component, computed, input, output, signal } from '@angular/core';
import down from '@phosphor-icons/core/regular/caret-down.svg';
import right from '@phosphor-icons/core/regular/caret-right.svg';
import type { Profile } from '../../../contract/profile.ts';
import type { OffersNotice } from '../../../contract/session.ts';
import { API } from '../../shared/api/api';
import { change } from '../../shared/change/change';
import { draft } from '../../shared/change/draft';
import { ngFocus } from '../../shared/directives/focus';
import { pageParts } from '../../shared/forms/page-parts';
import { dialogHost } from '../../shared/overlay/modal-dialog';
import { numberToCurrency } from '../../shared/util/numbers';

/** Asks for details that offers depend on, if they are missing or may be out of date. */
@Component({
  selector: 'offers-banner',
  imports: [ngFocus, pageParts],
  templateUrl: 'offers-banner.html',
  styleUrls: ['top-banner.scss', 'offers-banner.scss'],
})
export class OffersBanner {
  readonly notice = input.required<OffersNotice>();
  readonly profile = input.required<Profile>();
  /** The member has entered the details or confirmed them. */
  readonly onDone = output();

  protected readonly down = down;
  protected readonly right = right;
  protected readonly most = 5_000_000;
  private readonly _dialog = dialogHost();

  protected readonly isExpanded = signal(false);
  protected readonly details = draft({
    start: () => {
      const { monthlyExpenses, monthlyRent, ownHome } = this.profile();
      return { expenses: monthlyExpenses, rent: monthlyRent, owns: ownHome ?? false };
    },
    // An owner pays no rent, so choosing to own clears it: { rent: 1200, owns: true } becomes {
    // rent: null, owns: true }.
    follow: (now) => (now.owns ? { ...now, rent: null } : now),
    // Only null counts as missing. Expenses of 0 are a valid answer.
    check: ({ expenses }) => ({ expenses: expenses === null ? 'Please enter an amount.' : '' }),
    // The banner is on every page, so members aren't asked when they go on to another one.
    keep: () => 'expenses',
    send: ({ expenses, rent, owns }, once): Promise<object> => {
      const { ownHome, monthlyRent } = this.profile();
      // Sends only what differs from the profile. A tenant with a rent of 1200 who now owns sends
      // OwnHome true and MonthlyRent null. If ownHome was null, the draft started with false,
      // which differs too, so OwnHome false is sent even if untouched.
      const home = { ...(owns !== ownHome && { OwnHome: owns }), ...(rent !== monthlyRent && { MonthlyRent: rent }) };
      const data = { action: 'update-income-with-expenses', MonthlyExpenses: expenses ?? 0, ...home } as const;
      return API.fetch({ data, silent: true, ...once });
    },
    says: () => ['your details', 'were saved'],
  });
  private readonly _income = change({
    send: (_: null, once) => API.fetch({ data: { action: 'confirm-income-time' }, silent: true, ...once }),
    says: () => ['your income', 'was confirmed'],
  });
  /**
   * Expenses of 0 are known and only need confirming, whereas an income of 0 reads as missing in
   * income_text.
   */
  protected readonly verb = computed(() =>
    this.profile().monthlyExpenses === null ? 'Please provide' : 'Please confirm',
  );
  protected readonly income_text = computed(() => {
    const { income } = this.profile();
    return income ? `Please confirm your income of ${numberToCurrency(income)}` : 'Please add your income';
  });

  protected async Update(): Promise<void> {
    if (await this.details.send()) this.onDone.emit();
  }

  protected async Confirm(): Promise<void> {
    if (await this._income.run(null)) this.onDone.emit();
  }

  protected async EditIncome(): Promise<void> {
    const { AmountOv } = await import('../../shared/settings/amount-ov');
    const { income: amount } = this.profile();
    // The same amount decides the title and fills the field, so a missing income or one of 0 asks
    // how much the member earns.
    const saved = await this._dialog.Ask(AmountOv, {
      title: amount ? 'Is this still your income?' : 'How much do you earn?',
      label: 'Yearly income',
      amount,
      max: 5_000_000,
      button: 'Save',
      confirm: 'Confirm',
      required: true,
      // The dialog runs this itself. The void drops the reply, so the callback gives back no
      // value.
      save: async (income, once) =>
        void (await API.fetchV2({ action: 'settings/UpdatePrivateInfo', data: { income }, ...once })),
    });
    if (saved) this.onDone.emit();
  }
}
