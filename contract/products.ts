export type ProductCalls = object;
