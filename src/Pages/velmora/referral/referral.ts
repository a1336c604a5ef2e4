/*
 * Loads the affiliate programme in a route guard and prepares the member's link, revenue and
 * activity for the template. The guard's answer becomes the page's data, and `program` is a
 * writable copy from which the other figures are derived. Accepting the terms replaces that copy,
 * so they update without another request.
 */
import { Component, computed, inject, linkedSignal, signal } from '@angular/core';
import no from '@phosphor-icons/core/fill/x-circle-fill.svg';
import yes from '@phosphor-icons/core/fill/check-circle-fill.svg';
import type { Referral, ReferralProgram } from '../../../../contract/settings.ts';
import { API } from '../../../shared/api/api';
import { navigateTo } from '../../../shared/core/navigate';
import { accepted } from '../../../shared/data/data-module';
import { TouchGestures } from '../../../shared/directives/touch-gestures';
import { pageParts } from '../../../shared/forms/page-parts';
import { dialogHost } from '../../../shared/overlay/modal-dialog';
import { copyText } from '../../../shared/share/copy-text';
import { Toast } from '../../../shared/overlay/toast';
import { pageRoutes, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { formatDay, today } from '../../../shared/util/dates';
import { cents, formatMoney } from '../../../shared/util/money';
import { isMobile767, isNativeApp } from '../../../shared/util/platform';
import { SettingsHead } from '../../../shared/settings/settings-head';
import { ownAddress, shareAddresses, type ShareKind } from './share-addresses';

class DataGuard extends RouteGuard<ReferralProgram> {
  override readonly own_account_only = true;

  async onEnter(): Promise<ReferralProgram> {
    return accepted(await API.fetchV2({ action: 'affiliateprograms/GetProgramInfo' }));
  }
}

/**
 * How many activities are listed before the member asks for more.
 */
const most = 20;

/** Members of the programme earn money with their link. Everyone else can still invite friends. */
@Component({
  selector: 'referral-page',
  imports: [pageParts, SettingsHead, TouchGestures],
  templateUrl: 'referral.html',
  styleUrl: 'referral.scss',
})
export class ReferralPage extends VelmoraPage<ReferralProgram> {
  protected readonly icons = { yes, no };
  protected readonly cents = cents;
  /**
   * OpenTerms can overwrite this value. If the page's data changes later, the new data replaces
   * what was set.
   */
  protected readonly program = linkedSignal(() => this.data());
  protected readonly eligible = computed(() => this.program().affiliateProgramEligible);
  /**
   * An empty link counts as none, so sharing and copying fall back to the site's own address.
   */
  protected readonly link = computed(() => this.program().link || ownAddress());
  protected readonly pending_revenue = computed(() => formatMoney(cents(this.program().pendingRevenue)));
  protected readonly show_all_activities = signal(false);
  protected readonly activity = computed(() =>
    this.show_all_activities() ? this.program().activity : this.program().activity.slice(0, most),
  );
  /**
   * With exactly 20 activities this is false, as the shortened list already holds them. With 21 it
   * is true until ShowMoreActivities runs.
   */
  protected readonly has_more = computed(() => !this.show_all_activities() && this.program().activity.length > most);
  /** Desktop browsers can't send texts. */
  protected readonly with_sms = isNativeApp() || isMobile767();

  private readonly _dialog = dialogHost();
  private readonly _toast = inject(Toast);

  protected async OpenTerms(): Promise<void> {
    const { AcceptTerms } = await import('./accept-terms');
    const program = await this._dialog.Ask(AcceptTerms, {});
    // Declining gives no programme, and the present one stays.
    if (program) this.program.set(program);
  }

  protected ShareLink(kind: ShareKind): void {
    // With `noopener`, the opened page can't reach this window through window.opener.
    window.open(shareAddresses[kind](this.link()), '_blank', 'noopener');
  }

  protected async CopyLink(): Promise<void> {
    // "Copied" is shown only if copyText reports success.
    if (await copyText(this.link(), this._toast)) void this._toast.Show('Copied');
  }

  protected AddPayPalAddr(): void {
    navigateTo('/settings/payout-account');
  }

  protected ShowMoreActivities(): void {
    this.show_all_activities.set(true);
  }

  protected Status({ status, email }: Referral): string {
    // The email is left out of the text if there is none. Statuses other than payout and pending
    // are shown as they come.
    if (status === 'payout') return email ? `Paid out to ${email}` : 'Paid out';
    return status === 'pending' ? 'Pending' : status;
  }

  protected Day(day: string): string {
    return formatDay(day, today());
  }
}

export const RoutePageModule = pageRoutes(ReferralPage, DataGuard);
