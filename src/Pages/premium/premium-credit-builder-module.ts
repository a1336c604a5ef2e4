import { pageRoutes } from '../../shared/page/route-guard';
import { PremiumGuard, PremiumPage } from './landing/premium-page';

export const RoutePageModule = pageRoutes(PremiumPage, PremiumGuard);
