import { Service } from '@angular/core';
import type { BalanceRow } from '../../../../../contract/dashboard.ts';

/** Lets cards ask for linking an account. The page with the card decides what happens then. */
@Service()
export class AccountLinking {
  Open: (row?: BalanceRow, needsFixing?: boolean, view_id?: string) => Promise<void> = () => Promise.resolve();
}
