import { Component, computed, inject, signal } from '@angular/core';
import { RouterLink } from '@angular/router';
import type { Profile } from '../../../contract/profile.ts';
import { API } from '../../shared/api/api';
import { change } from '../../shared/change/change';
import { accepted } from '../../shared/data/data-module';
import { ProfileFetch } from '../../shared/data/profile-data';
import { Busy } from '../../shared/directives/busy';
import { formValue } from '../../shared/forms/form-value';
import { RadioGroup } from '../../shared/forms/toggles/radio-group';
import { Toast } from '../../shared/overlay/toast';
import { pageRoutes, redirectTo, RouteGuard } from '../../shared/page/route-guard';
import { VelmoraPage } from '../../shared/page/route-page';
import { isVelmoraUser } from '../../shared/session/user-session';
import { SettingsHead } from '../../shared/settings/settings-head';

interface PayoutData {
  profile: Profile;
  paypal: { paypalAccountEmailId: number | null };
}

class DataGuard extends RouteGuard<PayoutData> {
  override readonly own_account_only = true;

  async onEnter(): Promise<PayoutData> {
    if (!isVelmoraUser()) redirectTo('settings/billing');
    const [profile, { paypalAccountEmailId }] = await Promise.all([
      ProfileFetch(),
      API.fetchV2({ action: 'affiliateprograms/GetPaypalEmail', retry: 2 }).then(accepted),
    ]);
    return { profile, paypal: { paypalAccountEmailId: Number(paypalAccountEmailId) || null } };
  }
}

/** The PayPal account for earnings from referrals. It belongs to one of the member's email addresses. */
@Component({
  selector: 'settings-paypal-acc-page',
  imports: [Busy, RadioGroup, RouterLink, SettingsHead],
  template: `
    <settings-head title="Payout Account" />
    <form class="qf-main" novalidate (submit)="$event.preventDefault(); Save()">
      <p>Choose the email address of your PayPal account. Your earnings from referrals go there.</p>
      <section class="qf-card">
        <radio-group
          headed
          stacked
          question="PayPal address"
          [answers]="emails()"
          [problem]="missing() && !chosen() ? 'Please choose an address.' : ''"
          [(value)]="chosen"
        />
        <a class="qf-link" routerLink="/settings/login" [queryParams]="{ change: 'email' }">Add another address</a>
      </section>
      <div role="alert">
        @if (payout.problem(); as text) {
          <p class="qf-message bad">{{ text }}</p>
        }
      </div>
      <button class="qf-button" type="submit" [busy]="payout.busy()">Save</button>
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
  protected readonly emails = computed(() =>
    this.data()
      .profile.emails.filter(({ confirmed }) => confirmed)
      .map(({ id, value }) => [+id, value] as const),
  );
  protected readonly chosen = formValue(() => this.data().paypal.paypalAccountEmailId);
  protected readonly missing = signal(false);
  protected readonly payout = change({
    send: (id: number, once) =>
      API.fetchV2({
        action: 'affiliateprograms/UpdatePaypalEmail',
        data: { paypalAccountEmailId: String(id) },
        ...once,
      }),
    says: () => ['your payout account', 'was saved'],
  });

  private readonly _toast = inject(Toast);

  protected async Save(): Promise<void> {
    const id = this.chosen();
    this.missing.set(!id);
    if (!id || !(await this.payout.run(id))) return;
    if (this.chosen() === id) this.chosen.saved();
    void this._toast.Show('Saved');
  }
}

export const RoutePageModule = pageRoutes(SettingsPayPalAccPage, DataGuard);
