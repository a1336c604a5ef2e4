/** Of what is chosen to be compared. */
export const cardCategory = { base: 'Credit Cards' };
