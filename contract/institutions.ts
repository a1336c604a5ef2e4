export type InstitutionCalls = object;
