import type { CallName } from '../../../contract/calls.ts';

/** All calls that add something when they are repeated, each with the calls that can undo it. */
export const undoneBy: Partial<Record<CallName, readonly CallName[]>> = {
  'Answers.AskQuestion': [],
  'Answers.SubmitAnswer': ['Answers.SubmitAnswer', 'Answers.DeleteAnswer'],
  'POST QuillfinAccess/AddShare': ['POST QuillfinAccess/RemoveShare'],
  'POST budget/add-bucket': ['POST budget/delete-bucket'],
  'POST budget/add-category': ['POST budgeting/categories/delete/:id'],
  'POST budget/create-virtual-transfer': ['DELETE budgeting/transactions/:id'],
  'POST budget/save-savings-goal': ['POST budget/save-savings-goal', 'POST budget/delete-savings-goal'],
  'POST budgeting/accounts': ['DELETE budgeting/accounts/:id'],
  'POST budgeting/assets': ['DELETE budgeting/assets/:id'],
  'POST budgeting/labels': ['POST budgeting/labels/:id', 'DELETE budgeting/labels/:id'],
  'POST budgeting/rules': ['POST budgeting/rules/:id', 'DELETE budgeting/rules/:id'],
  'POST budgeting/transactions': ['DELETE budgeting/transactions/:id'],
  'POST budgeting/transactions/importFlow/:source': ['DELETE budgeting/transactions/:id'],
  'POST creditaccount/AddBill': ['POST creditaccount/DisableReporting'],
  'POST creditaccount/BuyProduct': [],
  'POST creditaccount/SchedulePayment': ['POST creditaccount/CancelScheduledPayment'],
  'POST investments/activities': ['DELETE investments/activities/:id'],
  'POST investments/holdings': ['DELETE investments/holdings/:accountId/:symbol'],
  'POST widgets/dashboardsettings/widget': [
    'DELETE widgets/dashboardsettings/widget/:name/:id',
    'DELETE widgets/dashboardsettings/:name',
    'POST widgets/dashboardsettings/reset',
  ],
  'POST user/AddGoal': ['POST user/RemoveGoal'],
  'Profile.SendMessage': [],
  'Reviews.SubmitReply': ['Reviews.SubmitReply', 'Reviews.DeleteReply'],
};
