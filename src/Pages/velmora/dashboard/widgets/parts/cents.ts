/** The service's records count in dollars; the app adds and shows whole cents. */
export const cents = (dollars: number): number => Math.round(dollars * 100);
