/*
 * Passes questions about score changes on to compare and explain.
 */
import { on } from '../calls/registry.ts';
import { compare, explain } from '../credit/score-changes.ts';

on('get-score-changes', 'viewer', ({ member, data: { latestReport: latest = false, ...dates } }) =>
  compare(member, { ...dates, latest }),
);

// Here latestReport is compared as text, so only 'true' counts.
on('get_credit_score_details', 'viewer', ({ member, data: { varName, latestReport, ...dates } }) =>
  explain(member, varName.toLowerCase(), { ...dates, latest: latestReport === 'true' }),
);
