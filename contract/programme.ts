export type ProgrammeCalls = object;
