import type { CardToPay } from '../../../../contract/programme.ts';
import { addDollars } from '../../util/money';

/** The balance in dollars that the card should stay below. */
export const ceilingOf = ({ originalBalance, amountToPay = 0 }: CardToPay): number =>
  addDollars(originalBalance, -amountToPay);
