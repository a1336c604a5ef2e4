import type { CardToPay } from '../../../../contract/programme.ts';

/** Below what the balance should stay, in dollars. */
export const ceilingOf = ({ originalBalance, amountToPay = 0 }: CardToPay): number =>
  (Math.round(originalBalance * 100) - Math.round(amountToPay * 100)) / 100;
