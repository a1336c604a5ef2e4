import { getSignOn, hasCreditReport, isEvilGroup } from '../../session/user-session';

/** Whether the account that the member looks at has a debt payoff plan: its debts are in a credit report. */
export const hasDebtPlan = (): boolean => hasCreditReport() && getSignOn()?.has_debt === true && !isEvilGroup();
