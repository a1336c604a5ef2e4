import { changedSince } from '../../contract/lists.ts';
import { recordOf } from '../money/recurring.ts';
import { on } from '../calls/registry.ts';
import { affected } from '../money/applied-rules.ts';
import { activateRule, addRule, changeRule, deleteRule, payRule, ruleOf } from '../money/rules.ts';

const viewer = { by: 'viewer', plan: 'basic' } as const;
const editor = { by: 'editor', plan: 'basic' } as const;

on('GET budgeting/rules', ({ member }) => member.money.rules.map((rule) => recordOf(member, rule)), viewer);

on(
  'GET budgeting/rules/subscription-rules',
  ({ member }) => member.money.rules.filter(({ subscription }) => subscription).map((rule) => recordOf(member, rule)),
  viewer,
);

on('POST budgeting/rules/transactions', ({ member, data }) => affected(member, data.qfDisplayMerchantName), viewer);

on('POST budgeting/rules', ({ member, data }) => recordOf(member, addRule(member, data)), editor);

on(
  'POST budgeting/rules/:id',
  ({ member, params, data: { subscriptionForcePaid, subscriptionForceActive, began, ...data } }) => {
    const rule = ruleOf(member, params.id);
    if (data.labels) data.labels = changedSince(began?.labels, data.labels, rule.labels);
    if (Object.keys(data).length) changeRule(member, rule, { ...rule, ...data });
    if (subscriptionForcePaid) payRule(member, rule);
    if (subscriptionForceActive) activateRule(rule);
    return recordOf(member, rule);
  },
  editor,
);

on(
  'DELETE budgeting/rules/:id',
  ({ member, params }) => {
    const rule = member.money.rules.find(({ id }) => String(id) === params.id);
    // A rule that is already gone counts as deleted.
    if (rule) deleteRule(member, rule);
    return {};
  },
  editor,
);
