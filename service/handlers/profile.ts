import { on } from '../registry.ts';

on('get-profile', ({ member }) => {
  const { signon, email, firstName, lastName, registrationStatus } = member;
  return {
    id: signon.id,
    firstName,
    lastName,
    email,
    registrationStatus,
    creditStanding: signon.standing,
    vantageScore: signon.score,
    simulationAvailable: signon.full,
    userPlan: signon.userPlan,
  };
});
