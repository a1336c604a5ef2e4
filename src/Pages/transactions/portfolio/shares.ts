/** "1,234.5 shares". */
export const shares = (units: number, maximumFractionDigits: number): string =>
  `${units.toLocaleString('en-US', { maximumFractionDigits })} share${units === 1 ? '' : 's'}`;
