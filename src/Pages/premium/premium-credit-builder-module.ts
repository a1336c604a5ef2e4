/*
 * Pairs two landing pages with their guards in one module, from which the routes pick the export
 * they need.
 */
import { pageRoutes } from '../../shared/page/route-guard';
import { CreditBuilderLandingGuard, PremiumCreditBuilderPage } from './landing/credit-builder-page';
import { PremiumGuard, PremiumPage } from './landing/premium-page';

export const RoutePageModule = pageRoutes(PremiumPage, PremiumGuard);
export const CreditBuilderModule = pageRoutes(PremiumCreditBuilderPage, CreditBuilderLandingGuard);
