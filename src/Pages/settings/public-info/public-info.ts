import { Component, computed, linkedSignal, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import type { PublicSettings } from '../../../../contract/public-info.ts';
import { API, HttpFailure } from '../../../shared/api/api';
import { events } from '../../../shared/core/events';
import { accepted } from '../../../shared/data/data-module';
import { Plume } from '../../../shared/display/plume';
import { pageRoutes, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { SettingsHead } from '../../../shared/settings/settings-head';
import { PublicInfoForm } from './public-info-form';

class PublicInfoGuard extends RouteGuard<PublicSettings> {
  override readonly own_account_only = true;

  async onEnter(): Promise<PublicSettings> {
    return accepted(await API.fetch({ data: { action: 'get_settings' }, retry: 1, silent: true })).settings;
  }
}

/** The member's public profile. Nothing is public until the member turns it on. */
@Component({
  selector: 'settings-public-info',
  imports: [MatButton, Plume, PublicInfoForm, SettingsHead],
  template: `
    <settings-head title="Public Info" />
    @if (isActivated()) {
      <public-info-form [record]="record()" />
    } @else {
      <div class="qf-main narrow">
        <section class="qf-card qf-state" aria-label="No public profile yet">
          <qf-plume kind="begin" />
          <h2>You have no public profile yet</h2>
          <p>With one, others see who is answering their questions and writing reviews. Your money stays private.</p>
          <button
            matButton="filled"
            type="button"
            [class.loadactive]="activating()"
            [attr.aria-busy]="activating()"
            (click)="activateUser()"
          >
            Activate My Profile
          </button>
        </section>
      </div>
    }
  `,
})
export class SettingsPublicInfo extends VelmoraPage<PublicSettings> {
  protected readonly record = linkedSignal(() => this.data());
  protected readonly isActivated = computed(() => this.record().active !== false);
  protected readonly activating = signal(false);

  protected async activateUser(): Promise<void> {
    if (this.activating()) return;
    this.activating.set(true);
    try {
      const answer = await API.fetch({ data: { action: 'activate_public_profile' }, events: false });
      this.record.set({ ...accepted(answer).settings, active: true });
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      if (failure.type !== 'session')
        events.emit('$app:error', { content: 'Error activating your profile... Please try again', generic: false });
    } finally {
      this.activating.set(false);
    }
  }
}

export const RoutePageModule = pageRoutes(SettingsPublicInfo, PublicInfoGuard, {
  failure: 'Error getting your settings... Try later.',
});
