export type StockCalls = object;
