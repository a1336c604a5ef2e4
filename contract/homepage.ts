export interface HomepageCalls {
  /** Texts a link to the app in its store. After a few texts to one number it is refused with "limit exceeded". */
  'POST app/link': { data: { phone: string; android: boolean }; answer: object };
}
