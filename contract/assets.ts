/** What the member owns beside accounts. */
export type AssetKind = 'property' | 'vehicle' | 'other';

export interface HomeAddress {
  addressLine1: string;
  addressLine2?: string;
  city?: string;
  state?: string;
  zipcode: string;
}

/** What the member says of it. */
export interface AssetInput extends Partial<HomeAddress> {
  name: string;
  /** Dollars. null: a home is worth what the valuation says. */
  value: number | null;
  /** The loans that it secures, by account. */
  loans: string[];
  /** Of a home, as all that follows to the tax rate. */
  primaryHome?: boolean;
  /** Dollars a month. */
  monthlyRentalComp?: number | null;
  /** Percent of its value, a year. */
  propertyTaxRate?: number | null;
  /** How the member files taxes on the rent. */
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
  /** The value is that of the home valuation. */
  estimated: boolean;
}

/** Without a value the valuation doesn't know the house. City and state are those of the zip code. */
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
  'POST budgeting/assets/:id': { params: { id: string }; data: AssetInput; answer: object };
  'DELETE budgeting/assets/:id': { params: { id: string }; answer: object };
  'POST budgeting/assets/:id/link': { params: { id: string }; data: { accountIds: string[] }; answer: object };
  'POST budgeting/assets/:id/unlink': { params: { id: string }; data: { accountIds: string[] }; answer: object };
  /** Brings the value of the asset up to date, too, when it follows the valuation, unless `save` is false. */
  get_home_value: { data: HomeAddress & { assetId?: string; save?: false }; answer: HomeValue };
}
