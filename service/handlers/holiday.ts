import { holidayAlerts, holidayBudget, holidayCards, keepInputs } from '../offers/holiday-budget.ts';
import { on } from '../core/registry.ts';

on('holidaycalculator-calculate', ({ member, data: { income, monthlyExpenses, savings } }) => {
  if (income !== undefined && monthlyExpenses !== undefined && savings !== undefined)
    keepInputs(member, { income, monthlyExpenses, savings });
  return holidayBudget(member);
});

on('holidaycalculator-get-alert', ({ member }) => holidayAlerts(member));

on('get-holiday-cards', ({ member }) => holidayCards(member));
