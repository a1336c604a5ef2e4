export interface HomepageCalls {
  /** Texts the address of the app in its store. Refused with "limit exceeded" after a few to one number. */
  'POST app/link': { data: { phone: string; android: boolean }; answer: object };
}
