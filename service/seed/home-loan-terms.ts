/** The terms in years that lenders offer for refinancing a home loan. */
export const newTerms = [30, 25, 20, 15, 10];
