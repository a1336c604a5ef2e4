import { Component } from '@angular/core';
import { pageRoutes } from '../../../shared/page/route-guard';
import { DirectoryLayout } from '../directory-layout';
import { DirectoryGuard, type FilterLook, InstitutionPage } from '../institution-page';

/** The directory of real estate agents. */
@Component({
  selector: 'real-estate-page',
  imports: [DirectoryLayout],
  template: '<directory-layout [page]="this" />',
})
export class RealEstatePage extends InstitutionPage {
  readonly filter_look: FilterLook = { sp: 'Specialities', first: {} };
}

export const RoutePageModule = pageRoutes(RealEstatePage, DirectoryGuard);
