export type CalculatorCalls = object;
