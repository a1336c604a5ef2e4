import { Component } from '@angular/core';
import { pageRoutes } from '../../../shared/page/route-guard';
import { DirectoryLayout } from '../directory-layout';
import { DirectoryGuard, type FilterLook, InstitutionPage } from '../institution-page';

/** The directory of mortgage companies and brokers. */
@Component({
  selector: 'mortgages-global-page',
  imports: [DirectoryLayout],
  template: '<directory-layout [page]="this" />',
})
export class MortgagesGlobalPage extends InstitutionPage {
  readonly filter_look: FilterLook = { sp: 'Loans', first: {} };
  override readonly shows_branches = true;
}

export const RoutePageModule = pageRoutes(MortgagesGlobalPage, DirectoryGuard);
