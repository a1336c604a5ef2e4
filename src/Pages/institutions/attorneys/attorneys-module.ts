/*
 * Gives the shared layout a page whose state and requests are all inherited, so only the look of
 * the filters is set here.
 */
import { Component } from '@angular/core';
import { pageRoutes } from '../../../shared/page/route-guard';
import { DirectoryLayout } from '../directory-layout';
import { DirectoryGuard, type FilterLook, InstitutionPage } from '../institution-page';

/** Attorneys for debts, wills and taxes. */
@Component({
  selector: 'attorneys-global-page',
  imports: [DirectoryLayout],
  template: '<directory-layout [page]="this" />',
})
export class AttorneysGlobalPage extends InstitutionPage {
  /**
   * Without a heading for it the sheet drops that list, and without a number in first all
   * specialities show.
   */
  readonly filter_look: FilterLook = { sp: 'Specialities', first: {} };
}

export const RoutePageModule = pageRoutes(AttorneysGlobalPage, DirectoryGuard);
