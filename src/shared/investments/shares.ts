import { counted } from '../util/numbers';

/** "1,234.5 shares". */
export const shares = (units: number, places: number): string => counted(units, 'share', places);
