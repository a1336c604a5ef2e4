export type IdentityCalls = object;
