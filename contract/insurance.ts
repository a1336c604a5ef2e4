export type InsuranceCalls = object;
