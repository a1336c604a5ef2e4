/*
 * Chooses between an icon and a short symbol for an activity, where a null icon means that the
 * symbol is to be used.
 */
import deposit from '@phosphor-icons/core/regular/arrow-down-left.svg';
import withdrawal from '@phosphor-icons/core/regular/arrow-up-right.svg';
import fee from '@phosphor-icons/core/regular/receipt.svg';
import other from '@phosphor-icons/core/regular/wrench.svg';
import type { InvestmentTransaction } from '../../../contract/transactions.ts';
import { kindOf } from './activity';

/** Money transfers have an icon. For securities, rows show the symbol instead. */
export function activityIcon(item: InvestmentTransaction): string | null {
  const kind = kindOf(item);
  if (kind === 'Withdrawal') return withdrawal;
  if (kind === 'Deposit') return deposit;
  if (kind === 'Fee') return fee;
  // A known kind, such as "Buy", gives null. The wrench is for activities whose kind isn't
  // recognized.
  return kind ? null : other;
}

/**
 * "QTMK" becomes "QT". The currency symbol steps in when the ticker is empty.
 */
export const activitySymbol = ({ ticker, currencySymbol }: InvestmentTransaction): string =>
  (ticker || currencySymbol).slice(0, 2);
