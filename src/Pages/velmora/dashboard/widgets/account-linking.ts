import { Service } from '@angular/core';
import type { BalanceRow } from '../../../../../contract/dashboard.ts';

/** What happens when a card asks for an account to be linked: the page that holds the card says it. */
@Service()
export class AccountLinking {
  Open: (row?: BalanceRow, needsFixing?: boolean, view_id?: string) => Promise<void> = () => Promise.resolve();
}
