/*
 * Runs the inherited directory page with both filter lists and a second request for branches.
 */
import { Component } from '@angular/core';
import { pageRoutes } from '../../../shared/page/route-guard';
import { DirectoryLayout } from '../directory-layout';
import { DirectoryGuard, type FilterLook, InstitutionPage } from '../institution-page';

/** The directory of banks and credit unions. */
@Component({
  selector: 'banks-global-page',
  imports: [DirectoryLayout],
  template: '<directory-layout [page]="this" />',
})
export class BanksGlobalPage extends InstitutionPage {
  /**
   * Six types show at first, while sp has no number in first and so shows all its services.
   */
  readonly filter_look: FilterLook = { it: 'Type', sp: 'Services', first: { it: 6 }, online: true, eligible: true };
  /**
   * With a place set, getRpcData asks for nearby branches once the list is filled.
   */
  override readonly shows_branches = true;
}

export const RoutePageModule = pageRoutes(BanksGlobalPage, DirectoryGuard);
