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

const viewer = { by: 'viewer', plan: 'basic' } as const;

on(
  'holidaycalculator-calculate',
  ({ member, mayEdit, data: { confirmed, ...changes } }) => {
    if (!confirmed) return holidayBudget(member);
    const inputs = { ...inputsOf(member), ...changes };
    if (!areKnown(inputs)) refuse('Fill in all three. Enter 0 where there is nothing.');
    const budget = holidayBudget(member, inputs);
    if (mayEdit) keepInputs(member, inputs);
    return budget;
  },
  viewer,
);

on('holidaycalculator-get-alert', ({ member }) => holidayAlerts(member), viewer);

on('get-holiday-cards', ({ member }) => holidayCards(member), viewer);
