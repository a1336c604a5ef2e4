export * from './buy-subscription';
export * from './open-upsell';
export * from './price-line';
export * from '../plans/price-texts';
export type { UpsellData } from './premium-feature-ov/upsell-data';
