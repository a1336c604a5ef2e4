import type { Began } from './lists.ts';

/** Things that the member owns besides accounts. */
export type AssetKind = 'property' | 'vehicle' | 'other';

export interface HomeAddress {
  addressLine1: string;
  addressLine2?: string;
  city?: string;
  state?: string;
  zipcode: string;
}

/** What the member enters about an asset. */
export interface AssetInput extends Partial<HomeAddress> {
  name: string;
  /** Dollars. null for a home whose value follows the valuation. */
  value: number | null;
  /** The ids of the loans that the asset secures. */
  loans: string[];
  /** This field and the next ones, down to the tax rate, apply only to homes. */
  primaryHome?: boolean;
  /** Dollars a month. */
  monthlyRentalComp?: number | null;
  /** Percent of its value, a year. */
  propertyTaxRate?: number | null;
  /** How the member declares the rent in their taxes. */
  taxFilingStatus?: string | null;
  /** Percent a year. */
  annualGrowthRate?: number | null;
}

export interface AssetRecord extends AssetInput {
  id: string;
  kind: AssetKind;
  value: number;
  /** The day of the value: "YYYY-MM-DD". */
  lastUpdated: string;
  /** The value comes from the home valuation. */
  estimated: boolean;
}

/** The value is null when the valuation doesn't know the house. City and state follow from the zip code. */
export interface HomeValue {
  value: number | null;
  lastUpdated: string;
  city: string;
  state: string;
}

export interface AssetCalls {
  /** The newest last. */
  'GET budgeting/assets': { answer: AssetRecord[] };
  'POST budgeting/assets': { data: AssetInput & { kind: AssetKind; requestId: string }; answer: { id: string } };
  /** Fields that are left out stay as they are. */
  'POST budgeting/assets/:id': {
    params: { id: string };
    data: Partial<AssetInput> & Began<Pick<AssetInput, 'loans'>>;
    answer: object;
  };
  'DELETE budgeting/assets/:id': { params: { id: string }; answer: object };
  'POST budgeting/assets/:id/link': { params: { id: string }; data: { accountIds: string[] }; answer: object };
  'POST budgeting/assets/:id/unlink': { params: { id: string }; data: { accountIds: string[] }; answer: object };
  /** Also updates the value of the asset if it follows the valuation, unless `save` is false. */
  get_home_value: { data: HomeAddress & { assetId?: string; save?: false }; answer: HomeValue };
}
