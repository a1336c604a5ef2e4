export type CardCalls = object;
