/*
 * Shows the form for the public profile, or a card with a button that activates it. The guard
 * fetches the settings, and the page keeps them in a writable record that decides which of the two
 * appears. A successful activation puts the settings from its answer into that record, so the form
 * replaces the card without another request for the settings.
 */
import { Component, computed, linkedSignal } from '@angular/core';
import type { PublicSettings } from '../../../../contract/public-info.ts';
import { API } from '../../../shared/api/api';
import { change } from '../../../shared/change/change';
import { accepted } from '../../../shared/data/data-module';
import { ProfileFetch } from '../../../shared/data/profile-data';
import { pageParts } from '../../../shared/forms/page-parts';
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
  imports: [pageParts, PublicInfoForm, SettingsHead],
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
          <button class="qf-button" type="button" [busy]="activation.busy()" (click)="activateUser()">
            Activate My Profile
          </button>
        </section>
      </div>
    }
  `,
})
export class SettingsPublicInfo extends VelmoraPage<PublicSettings> {
  /**
   * Follows the loaded data but can also be set, which activation does. New data replaces whatever
   * was set.
   */
  protected readonly record = linkedSignal(() => this.data());
  /**
   * Only an explicit false shows the card; a record without this field counts as activated.
   */
  protected readonly isActivated = computed(() => this.record().active !== false);
  protected readonly activation = change({
    send: async (_: null, once) => {
      // The names come from the member's profile. If they can't be fetched, the activation isn't
      // requested.
      const { firstName: first_name, lastName: last_name } = await ProfileFetch();
      return API.fetch({ data: { action: 'activate_public_profile', first_name, last_name }, ...once });
    },
    says: () => ['your public profile', 'was activated'],
    reason: () => 'Error activating your profile... Please try again',
  });

  protected async activateUser(): Promise<void> {
    const answer = await this.activation.run(null);
    // The record stays untouched without an answer. Here active comes last, so it wins over the
    // value in the answer and the form is sure to appear.
    if (answer) this.record.set({ ...answer.settings, active: true });
  }
}

export const RoutePageModule = pageRoutes(SettingsPublicInfo, PublicInfoGuard, {
  failure: 'Error getting your settings... Try later.',
});
