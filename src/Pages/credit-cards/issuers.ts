interface Issuer {
  value: string;
  text: string;
  /** The issuer's code in card data. Small issuers have none and are recognized by their name. */
  code?: number;
  regex?: RegExp;
  uri?: string;
}

/**
 * The ids are those of the institutions. The words "discover" and "american-express" belong to the card networks, so
 * the issuers of the same name have no word.
 */
export const issuers: readonly Issuer[] = [
  { value: '13000208', code: 1, text: 'American Express' },
  { value: '13000450', code: 2, text: 'Bank of America', uri: 'bank-of-america' },
  { value: '13000817', code: 3, text: 'Barclays', uri: 'barclays' },
  { value: '13001087', code: 4, text: 'Capital One', uri: 'capital-one' },
  { value: '13001251', code: 5, text: 'Chase', uri: 'chase' },
  { value: '13001291', code: 6, text: 'Citibank', uri: 'citibank' },
  { value: '13001903', code: 12, text: 'Credit One Bank', uri: 'credit-one' },
  { value: '13002009', code: 7, text: 'Discover' },
  { value: '13003011', code: 8, text: 'First National', uri: 'first-national' },
  { value: '13003688', code: 9, text: 'HSBC', uri: 'hsbc' },
  { value: '13007637', code: 10, text: 'US Bank', uri: 'us-bank' },
  { value: '13007950', code: 11, text: 'Wells Fargo', uri: 'wells-fargo' },
  { value: '13003061', text: 'First Premier', uri: 'first-premier', regex: /^First Premier/i },
  { value: '13000082', text: 'Advanta', uri: 'advanta', regex: /^Advanta$/i },
];
