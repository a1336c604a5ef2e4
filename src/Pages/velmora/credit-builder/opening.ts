import type { CreditAccountStatus } from '../../../../contract/credit-builder.ts';
import { numberToPhone, stringGetDigits } from '../../../shared/util/texts';

/** "money" is shown to members who can't have an account. */
export type Screen = 'confirm' | 'terms' | 'account' | 'payment' | 'success' | 'money';

/** The first step that isn't complete. */
export function ResolveScreenFromCreditAccountStatus(status: Partial<CreditAccountStatus> | null | undefined): Screen {
  if (!status?.infoConfirmed) return 'confirm';
  if (!status.userAgreedToTerms) return 'terms';
  if (status.kycAmlFlagged === true) return 'money';
  if (!status.financialAccountId) return 'account';
  return status.paymentInfoConfirmed ? 'confirm' : 'payment';
}

/** A masked phone number keeps its last digits. */
export function phoneDisplay(number: string): string {
  if (!number) return 'Not added';
  const digits = stringGetDigits(number);
  if (number.includes('*') && digits.length >= 4) return `(***) ***-${digits.slice(-4)}`;
  return digits.length === 10 || /^1\d{10}$/.test(digits) ? numberToPhone(digits.slice(-10)) : number;
}
