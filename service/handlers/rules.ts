import { recordOf } from '../money/recurring.ts';
import { on } from '../core/registry.ts';
import { activateRule, addRule, affected, changeRule, deleteRule, payRule, ruleOf } from '../money/rules.ts';

on('GET budgeting/rules', ({ member }) => member.money.rules.map((rule) => recordOf(member, rule)));

on('GET budgeting/rules/subscription-rules', ({ member }) =>
  member.money.rules.filter(({ subscription }) => subscription).map((rule) => recordOf(member, rule)),
);

on('POST budgeting/rules/transactions', ({ member, data }) => affected(member, data.qfDisplayMerchantName));

on('POST budgeting/rules', ({ member, data }) => recordOf(member, addRule(member, data)), { edits: true });

on(
  'POST budgeting/rules/:id',
  ({ member, params, data: { subscriptionForcePaid, subscriptionForceActive, ...data } }) => {
    const rule = changeRule(member, ruleOf(member, params.id), data);
    if (subscriptionForcePaid) payRule(member, rule);
    if (subscriptionForceActive) activateRule(member, rule);
    return recordOf(member, rule);
  },
  { edits: true },
);

on(
  'DELETE budgeting/rules/:id',
  ({ member, params }) => {
    deleteRule(member, ruleOf(member, params.id));
    return {};
  },
  { edits: true },
);
