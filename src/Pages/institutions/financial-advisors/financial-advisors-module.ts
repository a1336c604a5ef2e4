/*
 * Runs the inherited directory page with two filter lists, and passes an empty line_end in place
 * of the layout's default.
 */
import { Component } from '@angular/core';
import { pageRoutes } from '../../../shared/page/route-guard';
import { DirectoryLayout } from '../directory-layout';
import { DirectoryGuard, type FilterLook, InstitutionPage } from '../institution-page';

/** The directory of financial advisors, with their licenses. */
@Component({
  selector: 'financial-advisors-global-page',
  imports: [DirectoryLayout],
  template: '<directory-layout line_end="" [page]="this" />',
})
export class FinancialAdvisorsGlobalPage extends InstitutionPage {
  /**
   * Seven specialities show at first and all professions do. The sheet's selectAll changes only
   * it, never the specialities.
   */
  readonly filter_look: FilterLook = { sp: 'Specialities', it: 'Profession', first: { sp: 7 }, select_all: true };
}

export const RoutePageModule = pageRoutes(FinancialAdvisorsGlobalPage, DirectoryGuard);
