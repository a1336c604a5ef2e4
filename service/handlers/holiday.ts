import { holidayAlerts, holidayBudget, holidayCards, keepInputs } from '../offers/holiday-budget.ts';
import { on } from '../calls/registry.ts';

const viewer = { by: 'viewer', plan: 'basic' } as const;

on(
  'holidaycalculator-calculate',
  ({ member, mayEdit, data: { income, monthlyExpenses, savings } }) => {
    if (mayEdit && income !== undefined && monthlyExpenses !== undefined && savings !== undefined)
      keepInputs(member, { income, monthlyExpenses, savings });
    return holidayBudget(member);
  },
  viewer,
);

on('holidaycalculator-get-alert', ({ member }) => holidayAlerts(member), viewer);

on('get-holiday-cards', ({ member }) => holidayCards(member), viewer);
