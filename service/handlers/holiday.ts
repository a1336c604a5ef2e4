import { holidayAlerts, holidayBudget, holidayCards, keepInputs } from '../offers/holiday-budget.ts';
import { on } from '../calls/registry.ts';

const viewer = { by: 'viewer', plan: 'basic' } as const;

on(
  'holidaycalculator-calculate',
  ({ member, mayEdit, data: { income, monthlyExpenses, savings } }) => {
    if (income === undefined || monthlyExpenses === undefined || savings === undefined) return holidayBudget(member);
    const inputs = { income, monthlyExpenses, savings };
    const budget = holidayBudget(member, inputs);
    if (mayEdit) keepInputs(member, inputs);
    return budget;
  },
  viewer,
);

on('holidaycalculator-get-alert', ({ member }) => holidayAlerts(member), viewer);

on('get-holiday-cards', ({ member }) => holidayCards(member), viewer);
