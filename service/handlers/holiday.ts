/*
 * Answers the calls for the holiday budget, its alerts and its cards; the calculator works with
 * stored figures until new ones are confirmed.
 */
import {
  areKnown,
  holidayAlerts,
  holidayBudget,
  holidayCards,
  inputsOf,
  keepInputs,
} from '../offers/holiday-budget.ts';
import { refuse } from '../core/errors.ts';
import { on } from '../calls/registry.ts';

on('holidaycalculator-calculate', 'viewer', ({ member, mayEdit, data: { confirmed, ...changes } }) => {
  if (!confirmed) return holidayBudget(member);
  const inputs = { ...inputsOf(member), ...changes };
  if (!areKnown(inputs)) refuse('Fill in all three. Enter 0 where there is nothing.');
  const budget = holidayBudget(member, inputs);
  // Someone who may only view still gets the budget for their figures, but they aren't stored.
  if (mayEdit) keepInputs(member, inputs);
  return budget;
});

on('holidaycalculator-get-alert', 'viewer', ({ member }) => holidayAlerts(member));

on('get-holiday-cards', 'viewer', ({ member }) => holidayCards(member));
