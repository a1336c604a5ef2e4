/*
 * Lists, adds, changes and deletes the budgeting rules in member.money.rules. The handlers look
 * rules up and leave most of the work to the money functions, then answer with records instead of
 * the stored rules.
 */
import { changedSince } from '../../contract/lists.ts';
import { recordOf } from '../money/recurring.ts';
import { on } from '../calls/registry.ts';
import { affected } from '../money/applied-rules.ts';
import { activateRule, addRule, changeRule, deleteRule, payRule, ruleOf } from '../money/rules.ts';

on('GET budgeting/rules', 'viewer', ({ member }) => member.money.rules.map((rule) => recordOf(member, rule)));

on('GET budgeting/rules/subscription-rules', 'viewer', ({ member }) =>
  member.money.rules.filter(({ subscription }) => subscription).map((rule) => recordOf(member, rule)),
);

on('POST budgeting/rules/transactions', 'viewer', ({ member, data }) => affected(member, data.qfDisplayMerchantName));

on('POST budgeting/rules', 'editor', ({ member, data }) => recordOf(member, addRule(member, data)));

on(
  'POST budgeting/rules/:id',
  'editor',
  ({ member, params, data: { subscriptionForcePaid, subscriptionForceActive, began, ...data } }) => {
    // Both force flags and began are instructions, so they are kept out of the data that is merged
    // into the rule.
    const rule = ruleOf(member, params.id);
    // Compares three lists: the labels when editing began, those sent and those stored now.
    if (data.labels) data.labels = changedSince(began?.labels, data.labels, rule.labels);
    // A request with nothing but flags skips this step.
    if (Object.keys(data).length) changeRule(member, rule, { ...rule, ...data });
    if (subscriptionForcePaid) payRule(member, rule);
    if (subscriptionForceActive) activateRule(rule);
    return recordOf(member, rule);
  },
);

on('DELETE budgeting/rules/:id', 'editor', ({ member, params }) => {
  // The id in the path is text, hence the conversion.
  const rule = member.money.rules.find(({ id }) => String(id) === params.id);
  // A rule that is already gone counts as deleted.
  if (rule) deleteRule(member, rule);
});
