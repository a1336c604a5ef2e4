import { on } from '../calls/registry.ts';
import { compare, explain } from '../credit/score-changes.ts';

const viewer = { by: 'viewer', plan: 'basic' } as const;

on(
  'get-score-changes',
  ({ member, data: { latestReport: latest = false, ...dates } }) => compare(member, { ...dates, latest }),
  viewer,
);

on(
  'get_credit_score_details',
  ({ member, data: { varName, latestReport, ...dates } }) =>
    explain(member, varName.toLowerCase(), { ...dates, latest: latestReport === 'true' }),
  viewer,
);
