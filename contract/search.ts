export type SearchCalls = object;
