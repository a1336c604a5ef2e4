export type BestOfCalls = object;
