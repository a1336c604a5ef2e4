export type CreditBuilderCalls = object;
