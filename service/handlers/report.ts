import { refuse } from '../errors.ts';
import { on } from '../registry.ts';

on('get-report', ({ member }) => member.report);

on(
  'save-tradeline-input',
  ({ member, data }) => {
    const { tradelines, other } = member.report.accounts;
    const records = [tradelines.opened, tradelines.closed, other].flatMap((groups) => Object.values(groups).flat());
    const found = data.inputs.map((input) => ({
      input,
      record: records.find((one) => one.tradeLineLogicalId === input.tradeLineLogicalId),
    }));
    if (found.some(({ record }) => !record)) refuse('This account is no longer in your report.');
    for (const { input, record } of found) Object.assign(record?.tradeLineUserData ?? {}, input);
    return {};
  },
  { edits: true },
);

on('get-debt-tool-eligibility', ({ member }) => ({ eligible: member.signon.full && member.signon.has_debt }));

on('get-identity-protection-events', ({ member }) => {
  const events = member.events.filter(({ category }) => identity.includes(category));
  return { events, total: events.length };
});

on('get-timeline-events', ({ member, data: { limit, offset, newcategories } }) => {
  const events = member.events.filter(({ category }) => newcategories?.includes(category) ?? true);
  return { events: events.slice(offset, offset + limit), total: events.length };
});

const identity = ['financial', 'public_records', 'personal_info'];
