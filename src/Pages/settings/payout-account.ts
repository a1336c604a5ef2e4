import { Component, computed, inject, linkedSignal, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { RouterLink } from '@angular/router';
import type { Profile } from '../../../contract/profile.ts';
import { API, HttpFailure } from '../../shared/api/api';
import { accepted } from '../../shared/data/data-module';
import { ProfileFetch } from '../../shared/data/profile-data';
import { RadioGroup } from '../../shared/forms/toggles/radio-group';
import { Toast } from '../../shared/overlay/toast';
import { pageRoutes, redirectTo, RouteGuard } from '../../shared/page/route-guard';
import { VelmoraPage } from '../../shared/page/route-page';
import { isVelmoraUser } from '../../shared/session/user-session';
import { SettingsHead } from '../../shared/settings/settings-head';
import { sayNotSaved } from '../../shared/settings/not-saved';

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
  imports: [MatButton, RadioGroup, RouterLink, SettingsHead],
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
          [(selected)]="chosen"
        />
        <a class="qf-link" routerLink="/settings/login" [queryParams]="{ change: 'email' }">Add another address</a>
      </section>
      <button matButton="filled" type="submit" [class.loadactive]="saving()" [attr.aria-busy]="saving()">Save</button>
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
  protected readonly chosen = linkedSignal(() => this.data().paypal.paypalAccountEmailId);
  protected readonly missing = signal(false);
  protected readonly saving = signal(false);

  private readonly _toast = inject(Toast);

  protected async Save(): Promise<void> {
    const id = this.chosen();
    this.missing.set(!id);
    if (!id || this.saving()) return;
    this.saving.set(true);
    try {
      const data = { paypalAccountEmailId: String(id) };
      accepted(await API.fetchV2({ action: 'affiliateprograms/UpdatePaypalEmail', data, events: false }));
      void this._toast.Show('Saved');
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      sayNotSaved();
    } finally {
      this.saving.set(false);
    }
  }
}

export const RoutePageModule = pageRoutes(SettingsPayPalAccPage, DataGuard);
