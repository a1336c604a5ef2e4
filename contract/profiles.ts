export type ProfilesCalls = object;
