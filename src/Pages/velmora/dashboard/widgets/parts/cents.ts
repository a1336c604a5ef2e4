/** Records from the service are in dollars. The app calculates with and shows whole cents. */
export const cents = (dollars: number): number => Math.round(dollars * 100);
