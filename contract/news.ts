export type NewsCalls = object;
