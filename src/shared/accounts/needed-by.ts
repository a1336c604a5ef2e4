import type { FinancialAccountUserData } from '../../../contract/report.ts';
import type { TransactionsService } from '../money/transactions-service';
import { plainText } from '../util/sanitize';

// What else needs an account. Members should know this before they stop its updates or delete it.

/** Says that the member's credit account is paid from the account, if it is. */
export const creditAccountText = (link?: FinancialAccountUserData): string =>
  link?.paysCreditAccount
    ? 'Your Quillfin Credit Account is paid from here. Nothing will be paid until you choose another account in Credit Builder.'
    : '';

/** Names the goals whose money is in the account. They have to get another one. */
export async function goalsText(service: TransactionsService, id: string): Promise<string> {
  const goals = await service.LoadGoals(false).catch(() => []);
  const names = goals.filter(({ accountId }) => accountId === id).map(({ name }) => `“${plainText(name)}”`);
  if (!names.length) return '';
  return `${names.join(' and ')} will need another account for ${names.length > 1 ? 'their' : 'its'} money.`;
}
