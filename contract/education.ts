export type EducationCalls = object;
