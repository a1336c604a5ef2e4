export type ReportsCalls = object;
