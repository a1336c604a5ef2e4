export type DebtPayoffCalls = object;
