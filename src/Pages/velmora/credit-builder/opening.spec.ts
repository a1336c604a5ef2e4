/*
 * Checks which screen a credit account's status leads to, and how phone numbers are displayed.
 */
import { expect, it } from 'vitest';
import { phoneDisplay, ResolveScreenFromCreditAccountStatus } from './opening';

/**
 * Each row below changes only the fields it is about.
 */
const done = {
  infoConfirmed: true,
  userAgreedToTerms: true,
  kycAmlFlagged: false,
  financialAccountId: 'b1',
  paymentInfoConfirmed: true,
};

// Row order mirrors precedence: missing terms win over the flag, and the flag wins over a missing
// account. The text 'true' isn't the boolean, so it doesn't count as flagged.
it.each([
  [null, 'confirm'],
  [done, 'confirm'],
  [{ ...done, userAgreedToTerms: false, kycAmlFlagged: true }, 'terms'],
  [{ ...done, kycAmlFlagged: true, financialAccountId: '' }, 'money'],
  [{ ...done, kycAmlFlagged: 'true' as never, financialAccountId: '' }, 'account'],
  [{ ...done, paymentInfoConfirmed: false }, 'payment'],
])('%j opens on "%s"', (status, screen) => expect(ResolveScreenFromCreditAccountStatus(status)).toBe(screen));

it.each([
  ['', 'Not added'],
  ['*** *** 1234', '(***) ***-1234'],
  ['12125550142', '(212) 555-0142'],
  ['2125550142', '(212) 555-0142'],
  ['555-0142', '555-0142'],
])('the number "%s" reads "%s"', (number, text) => expect(phoneDisplay(number)).toBe(text));
