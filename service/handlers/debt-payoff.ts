/*
 * Answers requests about paying off debts: whether the tool can be used, a plan for a monthly
 * amount, its graph, and an interest rate worked out from a payment. Amounts arrive in whole units
 * and are turned into cents before anything is calculated.
 */
import { debtGraph, debtPlan, debtStatus, keepTotal, rateFromPayment } from '../accounts/debts.ts';
import { centsOf, highestAmount } from '../core/cents.ts';
import { refuse } from '../core/errors.ts';
import { on } from '../calls/registry.ts';

on('get-debt-tool-eligibility', 'viewer', ({ member }) => debtStatus(member));

on('calculate-debt', 'viewer', ({ member, mayEdit, data: { monthlyAmount } }) => {
  // Written as a negation so that NaN is refused too, because every comparison with it is false.
  if (!(monthlyAmount >= 0 && monthlyAmount <= highestAmount)) refuse('Enter an amount.');
  const plan = debtPlan(member, centsOf(monthlyAmount));
  // Guests who may not edit can try amounts, but they aren't saved.
  if (plan.isEnough === 'Yes' && mayEdit) keepTotal(member, plan);
  return plan;
});

on('get-debt-graph', 'viewer', ({ member }) => ({ graph: debtGraph(member) }));

on('get_intr_rate', 'viewer', ({ member, data: { id, payment } }) => {
  // Compared with null below, because a rate of 0 would be a valid answer.
  const interest = payment > 0 ? rateFromPayment(member, id, centsOf(payment)) : null;
  if (interest !== null) return { interest };
  return {
    invalid: true,
    message: 'We can’t work out the rate from this payment. You’ll find it on your last statement.',
  };
});
