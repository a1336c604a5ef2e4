import { formatNumber } from '../util/numbers';

/** "1,234.5 shares". */
export const shares = (units: number, places: number): string =>
  `${formatNumber(units, places)} share${units === 1 ? '' : 's'}`;
