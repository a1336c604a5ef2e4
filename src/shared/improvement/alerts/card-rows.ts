import type { CardToPay } from '../../../../contract/programme.ts';

/** The balance in dollars that the card should stay below. */
export const ceilingOf = ({ originalBalance, amountToPay = 0 }: CardToPay): number =>
  (Math.round(originalBalance * 100) - Math.round(amountToPay * 100)) / 100;
