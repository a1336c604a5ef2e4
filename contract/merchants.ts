/** Identifies a merchant by the name in the member's transactions, or a lender by its account. */
export interface MerchantKey {
  userDisplayMerchantName?: string;
  accountIdTo?: string;
}

/** Details that a member can fill in. A linked merchant takes them from its company. */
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
  /** The member's own rating, 1 to 5; 0 without a rating. */
  rating: number;
  notes: string;
  /** Dollars for each month, by its first day, from the first to the last month with spending. */
  spending: Record<string, number>;
  /** The merchant's names as the bank wrote them, the newest first. */
  recentTransactions: string[];
  /** The company that the merchant is or could be linked to; null if none is known. */
  qfInstitutionUid: number | null;
  linkedName: string | null;
  merchantLinked: boolean;
}

export type MerchantChange = Partial<MerchantInfo & Pick<MerchantDetails, 'rating' | 'notes'>> & {
  /** A new name, which also renames the merchant's transactions. */
  name?: string;
};

export interface MerchantCalls {
  'POST budgetingsearch/merchant-details': { data: MerchantKey; answer: MerchantDetails };
  'POST budgetingsearch/merchant-details/update': { data: MerchantKey & MerchantChange; answer: MerchantDetails };
  /** The merchant takes the name of its company. */
  'POST budgeting/rules/link': { data: MerchantKey & { unlinked: false }; answer: object };
  /** The merchant keeps its name. */
  'POST budgetingsearch/merchant-details/unlink': { data: MerchantKey & { unlinked: true }; answer: MerchantDetails };
}
