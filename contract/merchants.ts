/** Whom it is about: a merchant by the name that the member's transactions show, or a lender by its account. */
export interface MerchantKey {
  userDisplayMerchantName?: string;
  accountIdTo?: string;
}

/** What a member can complete. A merchant that is linked has these from its company. */
export interface MerchantInfo {
  website: string;
  phone: string;
  mapsUrl: string;
  street: string;
  /** "Albany, NY". */
  city_state: string;
  country: string;
}

export interface MerchantDetails extends MerchantInfo {
  userDisplayMerchantName: string;
  accountIdTo?: string;
  logo: string | null;
  userSubcategoryId: number;
  /** The member's own, 1 to 5; 0 for none. */
  rating: number;
  notes: string;
  /** Dollars by the first day of each month, from the first with spending to the last. */
  spending: Record<string, number>;
  /** What the bank wrote, the newest first. */
  recentTransactions: string[];
  /** The company that the merchant is, or can be, linked to; null where none is known. */
  qfInstitutionUid: number | null;
  linkedName: string | null;
  merchantLinked: boolean;
}

export type MerchantChange = Partial<MerchantInfo & Pick<MerchantDetails, 'rating' | 'notes'>> & {
  /** Its transactions are renamed with it. */
  name?: string;
};

export interface MerchantCalls {
  'POST budgetingsearch/merchant-details': { data: MerchantKey; answer: MerchantDetails };
  'POST budgetingsearch/merchant-details/update': { data: MerchantKey & MerchantChange; answer: MerchantDetails };
  /** The merchant takes the name of its company. */
  'POST budgeting/rules/link': { data: MerchantKey & { unlinked: false }; answer: object };
  /** It keeps the name. */
  'POST budgetingsearch/merchant-details/unlink': { data: MerchantKey & { unlinked: true }; answer: MerchantDetails };
}
