/*
 * Checks that saving one field doesn't undo what another device saved in the same form. An entry
 * in the table has two changes, a way to read the result and the values that must remain; the loop
 * at the end makes a test of it. Both changes go through one ask, one after the other, and the
 * second is sent as if its device hadn't seen the first. A change therefore names only its own
 * fields, or says in began what its list looked like when editing started.
 */
import { expect, test } from '@playwright/test';
import type { Fields } from '../../contract/calls.ts';
import type { IncomeSource } from '../../contract/quillmark.ts';
import { start } from '../sample/test-steps.ts';
import { askAs } from './ask-as.ts';
import './index.ts';

type Ask = ReturnType<typeof askAs>;

/** A form in which one field is changed on each of two devices. `read` returns both fields. */
interface Form {
  /**
   * Run in this order. Neither may carry the value that the other one sets, or the test would
   * prove nothing.
   */
  changes: [(ask: Ask) => void, (ask: Ask) => void];
  read: (ask: Ask) => unknown[];
  /**
   * Compared in the order in which read returns the values.
   */
  kept: unknown[];
}

/**
 * Only the id is required, so a change can send a single field of a source.
 */
const saveIncome = (ask: Ask, source: Pick<IncomeSource, 'id'> & Partial<IncomeSource>) =>
  ask('user/Quillmark', { mode: 'UpdateQuillmark', additionalInfo: { incomeInfo: { incomeSources: [source] } } });

/** The dinner with the label "Date night". */
const dinner = (ask: Ask) =>
  ask('POST budgetingsearch/filter', { labels: ['Date night'], inUniverse: true }).transactions[0]?.id ?? '';

/**
 * Only the limits differ between the two calls; the rest of the dashboard is sent alike.
 */
const limit = (ask: Ask, customizationOptions: Fields<'POST widgets/dashboardsettings'>['customizationOptions']) =>
  ask('POST widgets/dashboardsettings', { dashboardName: 'user_Main', live: false, widgets: [], customizationOptions });

const cardOf = (ask: Ask) => ask('payments/GetPaymentMethods').methods[0];

/** Two alerts. */
const alertsOf = (ask: Ask) => ask('get-timeline-events', { limit: 2, offset: 0 }).events;

/**
 * The empty began says that the device saw no entries, so its single password is an addition and
 * not a replacement for the whole list.
 */
const monitor = (ask: Ask, value: string) =>
  ask('user_monitoring_data', { update: true, began: [], passwords: JSON.stringify([{ value }]) });

function addReceipt(ask: Ask, name: string): void {
  const receipt = ask('POST attachments/receipts', { requestId: '', name, data: 'data:application/pdf;base64,QQ==' });
  // With nothing in began, the receipt is added to those that are there by now. The purchase is
  // looked up by its label, so “Date night” must still be on it.
  ask('POST budgeting/transactions/:id', { attachments: [receipt], began: { attachments: [] } }, { id: dinner(ask) });
}

const forms: Record<string, Form> = {
  'a savings goal': {
    changes: [
      (ask) => ask('POST budget/save-savings-goal', { id: 1, name: 'Rainy days' }),
      (ask) => ask('POST budget/save-savings-goal', { id: 1, goalAmount: 9000 }),
    ],
    // Other goals give an empty list, which flatMap drops, so only the two fields of this goal
    // remain.
    read: (ask) => ask('GET budgeting/goals').flatMap((goal) => (goal.id === 1 ? [goal.name, goal.goalAmount] : [])),
    kept: ['Rainy days', 9000],
  },
  'a goal for debts': {
    changes: [
      (ask) => ask('POST user/AddGoal', { id: 2, name: 'Rainy days' }),
      (ask) => ask('POST user/AddGoal', { id: 2, targetPayoffAmount: 9000 }),
    ],
    read: (ask) => ask('GET budgeting/goals').flatMap((goal) => (goal.id === 2 ? [goal.name, goal.goalAmount] : [])),
    kept: ['Rainy days', 9000],
  },
  'autopay, which stays off': {
    changes: [
      (ask) => ask('POST creditaccount/UpdateAutopaySettings', { autopayOptIn: false }),
      (ask) => ask('POST creditaccount/UpdateAutopaySettings', { autopayDay: 12 }),
    ],
    // The second change leaves out autopayOptIn; setting a day mustn't switch autopay on.
    read: (ask) => {
      const { autopayOptIn, autopayDay } = ask('GET creditaccount/payment');
      return [autopayOptIn, autopayDay];
    },
    kept: [false, 12],
  },
  'the emails': {
    changes: [
      (ask) => ask('update_subscription_logged', { preferences: [], tierSelected: 'Important' }),
      (ask) =>
        ask('update_subscription_logged', {
          preferences: [{ commId: '3102', emailType: 'Money_Bills_Due', emailStatus: 'true' }],
        }),
    ],
    // The list mixes an entry for the tier with entries for single emails, which have different
    // keys. The second change sends no tier, so “Important” has to stay.
    read: (ask) =>
      ask('get_unsubscribed_notif').list.map((entry) =>
        'Tier Selected' in entry ? entry['Tier Selected'] : entry['Notifications Page Heading'],
      ),
    kept: ['Important', 'Monthly Summary', 'New Score'],
  },
  'the sources of an income': {
    changes: [
      (ask) => saveIncome(ask, { id: 'cabin', name: 'Cabin', type: 'RENTAL', annualIncome: 700 }),
      (ask) => saveIncome(ask, { id: 'inc1', name: 'Fieldstone Studio', type: 'WORK', annualIncome: 5000 }),
    ],
    // The 5000 replace the income of an existing source in its place, the 1800 belong to a source
    // that neither change mentions, and the 700 are the new one at the end.
    read: (ask) =>
      (ask('get-quillmark').wallet.incomeInfo?.incomeSources ?? []).map(({ annualIncome }) => annualIncome),
    kept: [5000, 1800, 700],
  },
  'a source of income': {
    changes: [
      (ask) => saveIncome(ask, { id: 'inc1', annualIncome: 5000 }),
      (ask) => saveIncome(ask, { id: 'inc1', name: 'Studio' }),
    ],
    // Here both changes are about the same source, so the fields have to be merged within it.
    read: (ask) => {
      const source = ask('get-quillmark').wallet.incomeInfo?.incomeSources.find(({ id }) => id === 'inc1');
      return [source?.annualIncome, source?.name];
    },
    kept: [5000, 'Studio'],
  },
  'a note about a merchant, and its new name': {
    changes: [
      (ask) =>
        ask('POST budgetingsearch/merchant-details/update', {
          userDisplayMerchantName: 'Plume Music',
          name: 'Music',
        }),
      (ask) =>
        ask('POST budgetingsearch/merchant-details/update/note', {
          userDisplayMerchantName: 'Plume Music',
          notes: 'Family plan',
        }),
    ],
    // The note was sent under the old name after the merchant had been renamed, and must be found
    // under the new one.
    read: (ask) => {
      const merchant = ask('POST budgetingsearch/merchant-details', { userDisplayMerchantName: 'Music' });
      return [merchant.notes, merchant.userDisplayMerchantName];
    },
    kept: ['Family plan', 'Music'],
  },
  'the labels and receipts of a purchase': {
    changes: [
      (ask) => {
        // Compared with this list, the request adds “Mine” and removes nothing.
        const began = { labels: ['Date night'] };
        ask('POST budgeting/transactions/:id', { labels: ['Date night', 'Mine'], began }, { id: dinner(ask) });
        addReceipt(ask, 'Mine.pdf');
      },
      (ask) => {
        // The receipt has to come first: the labels sent afterwards take away “Date night”, by
        // which the purchase is found.
        addReceipt(ask, 'Yours.pdf');
        // Compared with this list, the request adds “Yours” and removes “Date night”. “Mine” is in
        // neither list, so it stays.
        const began = { labels: ['Date night'] };
        ask('POST budgeting/transactions/:id', { labels: ['Yours'], began }, { id: dinner(ask) });
      },
    ],
    // Searches for “Mine” because “Date night” is gone by now.
    read: (ask) =>
      ask('POST budgetingsearch/filter', { labels: ['Mine'], inUniverse: true }).transactions.flatMap(
        ({ labels, attachments }) => [...labels, ...(attachments ?? []).map(({ name }) => name)],
      ),
    kept: ['Mine', 'Yours', 'Mine.pdf', 'Yours.pdf'],
  },
  'a saved card': {
    changes: [
      (ask) =>
        ask('payments/UpdatePaymentMethod', { paymentMethodId: cardOf(ask)?.payment_method_id ?? '', name: 'Mo' }),
      (ask) =>
        ask('payments/UpdatePaymentMethod', { paymentMethodId: cardOf(ask)?.payment_method_id ?? '', city: 'Salem' }),
    ],
    // The first change sends no city and the second no name, so both values must survive.
    read: (ask) => [cardOf(ask)?.name, cardOf(ask)?.city],
    kept: ['Mo', 'Salem'],
  },
  'what a dashboard is limited to': {
    changes: [
      (ask) => limit(ask, { labels: ['Work'] }),
      (ask) => limit(ask, { accounts: [ask('GET budgeting/accounts/ac')[0]?.id ?? ''] }),
    ],
    // Counts the entries of each limit: one label from the first change and one account from the
    // second.
    read: (ask) =>
      Object.values(ask('GET widgets/dashboardsettings/:name', {}, { name: 'main' }).customizationOptions ?? {}).map(
        ({ length }) => length,
      ),
    kept: [1, 1],
  },
  'an alert that was reported as wrong, and all of them': {
    changes: [
      (ask) => ask('timeline_confirm', { params: { eventID: alertsOf(ask)[0]?.eventId ?? '', value: false } }),
      (ask) => ask('timeline_confirm_all', { ids: alertsOf(ask).map(({ eventId }) => eventId) }),
    ],
    // The second change confirms both alerts, but the one already reported as wrong keeps its
    // “false”.
    read: (ask) => alertsOf(ask).map(({ accurate }) => accurate),
    kept: ['false', 'true'],
  },
  'what is monitored': {
    changes: [(ask) => monitor(ask, 'qwerty'), (ask) => monitor(ask, 'sunshine')],
    // Only passwords count. Two entries mean that the second one didn't replace the first.
    read: (ask) =>
      ask('user_monitoring_data').items.flatMap(({ type, canRemove }) => (type === 'password' ? canRemove : [])),
    kept: [true, true],
  },
  'the limits of an alert': {
    changes: [
      (ask) =>
        ask('save-alert-rules', { alertType: 'ACCOUNT_BALANCE_ALERT', rules: { chkgRule: { comparisonValue: 40 } } }),
      (ask) =>
        ask('save-alert-rules', {
          alertType: 'ACCOUNT_BALANCE_ALERT',
          rules: { svgRule: { comparisonValue: 70 }, chkgRule: { enabledPush: true } },
        }),
    ],
    // The second change sends chkgRule too, but without a limit, so its 40 has to outlast a
    // partial update of the same rule.
    read: (ask) => {
      const { chkgRule, svgRule } = ask('get-alert-rules').rules.ACCOUNT_BALANCE_ALERT;
      return [chkgRule?.comparisonValue, svgRule?.comparisonValue];
    },
    kept: [40, 70],
  },
};
for (const [form, { changes, read, kept }] of Object.entries(forms))
  test(`both changes are kept: ${form}`, () => {
    // Starts afresh for each form, so that the entries don't depend on one another.
    const ask = askAs(start('2026-12-24'));
    for (const change of changes) change(ask);
    expect(read(ask)).toEqual(kept);
  });

test('an income that another device has removed doesn’t come back', () => {
  const ask = askAs(start('2026-12-24'));
  ask('user/Quillmark', { mode: 'UpdateQuillmark', additionalInfo: { removedIncome: 'inc1' } });
  // The other device still shows the source and sends an edit. It must be refused, not saved as a
  // new source with the old id.
  expect(saveIncome(ask, { id: 'inc1', name: 'Studio' }).message).toBe('This income no longer exists.');
});
