export type AboutCalls = object;
