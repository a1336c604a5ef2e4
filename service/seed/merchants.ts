import type { MerchantInfo } from '../../contract/merchants.ts';

/** A company with its own page, to which a merchant can be linked. */
export interface Company extends MerchantInfo {
  uid: number;
  name: string;
}

const company = (uid: number, name: string, site: string, phone: string, street: string): Company => ({
  uid,
  name,
  website: `https://www.${site}.example`,
  phone,
  mapsUrl: `https://maps.example/place/${site}`,
  street,
  city_state: 'Albany, NY',
  country: 'United States',
});

/** The companies by our name for the merchant, or by the name of the loan. */
export const companies = new Map([
  ['Harbor Coffee', company(5201, 'Harbor Coffee Roasters', 'harborcoffee', '5185550110', '12 Quay Street')],
  ['Greenleaf Market', company(5202, 'Greenleaf Market Co-op', 'greenleafmarket', '5185550124', '240 Delaware Avenue')],
  ['Lantern Streaming', company(5203, 'Lantern Streaming', 'lanternstreaming', '2125550177', '80 Mercer Street')],
  ['Northway Auto Finance', company(5204, 'Northway Auto Finance', 'northwayauto', '5185550163', '9 Wolf Road')],
]);
