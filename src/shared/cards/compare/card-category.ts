/** The category under which cards are saved for the comparison. */
export const cardCategory = { base: 'Credit Cards' };
