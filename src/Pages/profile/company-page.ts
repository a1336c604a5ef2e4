/*
 * Prepares a company's profile for its template and handles two actions on it. The list of awards
 * is cut short until it is opened, and the visitor can edit the eligibility details in a dialog,
 * after which the profile is loaded again. The signals derive from the route's data, so the reload
 * also updates what they show.
 */
import { Component, computed, signal } from '@angular/core';
import medal from '@phosphor-icons/core/fill/medal-fill.svg';
import check from '@phosphor-icons/core/fill/check-circle-fill.svg';
import cross from '@phosphor-icons/core/fill/x-circle-fill.svg';
import question from '@phosphor-icons/core/fill/question-fill.svg';
import type { CompanyProfile } from '../../../contract/profiles.ts';
import { addressKind } from '../../shared/core/address-kind';
import { TouchGestures } from '../../shared/directives/touch-gestures';
import { pageParts } from '../../shared/forms/page-parts';
import { EligibleOv } from '../../shared/listing/eligible-ov';
import { dialogHost } from '../../shared/overlay/modal-dialog';
import { focusInside } from '../../shared/page/focus-inside';
import { RoutePage } from '../../shared/page/route-page';
import { OffersList } from './offers-list';
import { ProfileDetails } from './profile-details';
import { profileRoutes } from './profile-guard';
import { ReviewedProfilePage } from './reviewed-profile';

/**
 * With five awards, four are shown at first and there are more to open; with four, there are none.
 */
const awardsAtFirst = 4;

/** The profile of a bank, a credit union or another company. */
@Component({
  selector: 'company-profile',
  imports: [OffersList, pageParts, ProfileDetails, ReviewedProfilePage, TouchGestures],
  templateUrl: 'company-page.html',
  styleUrl: 'company-page.scss',
})
export class CompanyPage extends RoutePage<CompanyProfile> {
  private readonly _dialog = dialogHost();
  private readonly _focus = focusInside();

  protected readonly icons = { check, cross, medal, question };
  protected readonly eligible = computed(() => this.data().eligible);
  protected readonly best_list_full = signal(false);
  protected readonly best_pages = computed(() =>
    this.data().best_pages.map((page) => ({ ...page, is_page: addressKind(page.URI) === 'page' })),
  );
  /**
   * An end of `undefined` makes `slice` return the whole list.
   */
  protected readonly shown_awards = computed(() =>
    this.best_pages().slice(0, this.best_list_full() ? undefined : awardsAtFirst),
  );
  /**
   * Counts the full list, not the shown part, so it stays true once the list is open and it can be
   * closed again.
   */
  protected readonly more_awards = computed(() => this.best_pages().length > awardsAtFirst);

  protected ToggleAwards(): void {
    this.best_list_full.update((full) => !full);
  }

  protected async editEligibilityInfo(): Promise<void> {
    // If the dialog ends without a truthy answer, nothing is reloaded and the focus isn't moved.
    if (!(await this._dialog.Ask(EligibleOv, {}))) return;
    await this.DataRetry();
    // Comes after the awaited reload, so the button is looked up once the new data has been
    // requested and the wait is over.
    this._focus('[aria-labelledby="eligibility"] button');
  }
}

export const profileModule = profileRoutes(CompanyPage);
