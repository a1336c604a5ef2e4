import type { AlertAccount } from '../contract/monitoring.ts';
import { accountId, accountsOf, nameOf } from './derive.ts';
import type { Member } from './state.ts';

/** The accounts whose transactions are watched: those that are synced, on a paid plan. */
export const monitoredAccounts = (member: Member): AlertAccount[] =>
  member.signon.userPlan === 'QUILLFIN_BASIC'
    ? []
    : accountsOf(member)
        .filter(({ tradeLineUserData }) => tradeLineUserData.financialAccountUserData?.synced)
        .map((record) => ({
          id: accountId(record),
          name: nameOf(record),
          type: record.Key === 'bank' ? record.qfAccountType : record.qfLoanType,
        }));
