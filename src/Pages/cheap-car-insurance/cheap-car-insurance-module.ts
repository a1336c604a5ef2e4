/*
 * Joins a page about car insurers to its guard and route. The guard and the page class are typed
 * with the same CheapInsurancePage, and pageRoutes ties them together. The markup is in a separate
 * template, so the class adds just the few fields which that template can't get elsewhere.
 */
import { Component } from '@angular/core';
import type { CheapInsurancePage } from '../../../contract/insurance.ts';
import { DisclosureComponent } from '../../shared/cards/disclosure-box';
import { ProductLogo } from '../../shared/compare/product-logo';
import { appLocation } from '../../shared/core/navigate';
import { TouchGestures } from '../../shared/directives/touch-gestures';
import { ExpertsGalleryComponent } from '../../shared/experts/experts-gallery';
import { pageParts } from '../../shared/forms/page-parts';
import { CIShortCode } from '../../shared/insurance/ci-shortcode';
import { getQuoteUrl } from '../../shared/insurance/quotes';
import { PageDataGuard } from '../../shared/page/page-data-guard';
import { pageRoutes } from '../../shared/page/route-guard';
import { RoutePage } from '../../shared/page/route-page';
import { MoneyFormat } from '../../shared/pipes/money-format';
import { objectFromParam } from '../../shared/util/query-text';
import { InsuranceCardComponent } from './insurance-card';

class DataGuard extends PageDataGuard<CheapInsurancePage> {}

/** The cheapest car insurers for different kinds of drivers. */
@Component({
  selector: 'cheap-car-insurance',
  imports: [
    CIShortCode,
    DisclosureComponent,
    ExpertsGalleryComponent,
    InsuranceCardComponent,
    MoneyFormat,
    pageParts,
    ProductLogo,
    TouchGestures,
  ],
  templateUrl: 'cheap-car-insurance.html',
  styleUrl: 'cheap-car-insurance.scss',
})
export class CheapCarInsurancePage extends RoutePage<CheapInsurancePage> {
  /**
   * The hash comes with a leading "#", which slice(1) removes before the rest is parsed. The field
   * is set once, as the page is created, so it doesn't follow a later change of the hash.
   */
  protected readonly expertstag = objectFromParam(appLocation().hash.slice(1))['experts'];
  /**
   * A template reaches the members of its class but not the imports, so the function is made a
   * member.
   */
  protected readonly getQuoteUrl = getQuoteUrl;
  protected readonly costRankingTooltipMsg =
    'Quillfin collects data from public sources to rank companies based on different criteria. Individual rates may vary.';
}

export const RoutePageModule = pageRoutes(CheapCarInsurancePage, DataGuard, { _datagroup: 'cheap-car-insurance' });
