/*
 * Lets the member choose which confirmed email address receives referral earnings. The guard loads
 * the profile and the saved choice together; the page turns the addresses into radio answers and
 * holds the selection in a draft until Save is pressed. Addresses are identified by numeric id
 * throughout the page and become text again in the request.
 */
import { Component, computed, inject } from '@angular/core';
import type { Profile } from '../../../contract/profile.ts';
import { API } from '../../shared/api/api';
import { draft } from '../../shared/change/draft';
import { accepted } from '../../shared/data/data-module';
import { ProfileFetch } from '../../shared/data/profile-data';
import { pageParts } from '../../shared/forms/page-parts';
import { Toast } from '../../shared/overlay/toast';
import { pageRoutes, redirectTo, RouteGuard } from '../../shared/page/route-guard';
import { VelmoraPage } from '../../shared/page/route-page';
import { isVelmoraUser } from '../../shared/session/user-session';
import { SettingsHead } from '../../shared/settings/settings-head';

interface PayoutData {
  profile: Profile;
  /**
   * Null if no address has been chosen yet.
   */
  paypal: { paypalAccountEmailId: number | null };
}

class DataGuard extends RouteGuard<PayoutData> {
  override readonly own_account_only = true;

  async onEnter(): Promise<PayoutData> {
    // Comes before the requests, since the page is meant for members who pass this check.
    if (!isVelmoraUser()) redirectTo('settings/billing');
    const [profile, { paypalAccountEmailId }] = await Promise.all([
      ProfileFetch(),
      API.fetchV2({ action: 'affiliateprograms/GetPaypalEmail', retry: 2 }).then(accepted),
    ]);
    // Makes the id a number, so that it can equal the ids of the radio answers. An answer of '42'
    // becomes 42; a missing value, zero or text that isn't a number becomes null, which the form
    // treats as no choice.
    return { profile, paypal: { paypalAccountEmailId: Number(paypalAccountEmailId) || null } };
  }
}

/** The PayPal account for earnings from referrals. It belongs to one of the member's email addresses. */
@Component({
  selector: 'settings-paypal-acc-page',
  imports: [pageParts, SettingsHead],
  template: `
    <settings-head title="Payout Account" />
    <form class="qf-main" [formRoot]="payout.fields" (submit)="Save()">
      <p>Choose the email address of your PayPal account. Your earnings from referrals go there.</p>
      <section class="qf-card">
        <radio-group headed stacked question="PayPal address" [answers]="emails()" [formField]="payout.fields.id" />
        <a class="qf-link" routerLink="/settings/login" [queryParams]="{ change: 'email' }">Add another address</a>
      </section>
      @if (payout.problem(); as text) {
        <field-message role="alert" [text]="text" />
      }
      <button class="qf-button" [busy]="payout.busy()">Save</button>
    </form>
  `,
  styles: `
    p {
      margin: 0 4px;
    }
    section {
      overflow-wrap: anywhere;
    }
    a {
      margin-top: 16px;
    }
  `,
})
export class SettingsPayPalAccPage extends VelmoraPage<PayoutData> {
  /**
   * Unconfirmed addresses are left out. The unary plus makes the ids numbers, as in the draft;
   * with text ids the saved address wouldn't match its answer.
   */
  protected readonly emails = computed(() =>
    this.data()
      .profile.emails.filter(({ confirmed }) => confirmed)
      .map(({ id, value }) => [+id, value] as const),
  );
  /**
   * Unlike settings that are saved at once, the choice is kept here until the form is submitted,
   * and `start` takes the saved id as its first value.
   */
  protected readonly payout = draft({
    start: () => ({ id: this.data().paypal.paypalAccountEmailId }),
    // An empty text means that the field is fine. A null id gives the message.
    check: ({ id }) => ({ id: id ? '' : 'Please choose an address.' }),
    // The id goes out as text, the reverse of the conversion in the guard.
    send: ({ id }, once) =>
      API.fetchV2({
        action: 'affiliateprograms/UpdatePaypalEmail',
        data: { paypalAccountEmailId: String(id) },
        ...once,
      }),
    says: () => ['your payout account', 'was saved'],
  });

  private readonly _toast = inject(Toast);

  protected async Save(): Promise<void> {
    // The toast depends on the result of sending, so it doesn't claim a save that didn't happen.
    if (await this.payout.send()) void this._toast.Show('Saved');
  }
}

export const RoutePageModule = pageRoutes(SettingsPayPalAccPage, DataGuard);
