import type { PlanCode } from './plans.ts';

export interface Profile {
  id: string;
  firstName: string;
  lastName: string;
  email: string;
  registrationStatus: string;
  creditStanding: string;
  vantageScore: number | null;
  simulationAvailable: boolean;
  userPlan: PlanCode;
}

export interface ProfileCalls {
  'get-profile': { answer: Profile };
}
