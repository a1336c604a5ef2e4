/*
 * Sends dashboard requests as sample members and checks both the answers and what a later request
 * finds. `beforeEach` sets up the sample data for a fixed day, and tests that need another day or
 * other data call `start` again before they ask anything. Most tests open a dashboard, take its
 * name and card ids from the answer, post a change built from them, and then compare the answer or
 * a newly opened dashboard. Some reach into the member's own data or move the clock, to get
 * situations that the requests alone would not give.
 */
import { expect, test } from '@playwright/test';
import type { DashboardRecord, WidgetInsight, WidgetValues } from '../../contract/dashboard.ts';
import { dayFromNow, setClock } from '../core/clock.ts';
import { importFile } from '../money/import.ts';
import { roles } from '../records/money-categories.ts';
import { landingOf } from '../people/landing.ts';
import { blankTransaction, goTo, start } from '../sample/test-steps.ts';
import { askAs, memberNamed } from './ask-as.ts';
import './index.ts';

/**
 * Each test calls this after `start`. The default 'main' is no stored name: for 'member' it opens
 * 'user_Main' and for 'monthly' 'default_MAIN', so tests read `dashboardName` from the answer
 * before they send changes.
 */
function as(name: string) {
  const member = memberNamed(name);
  const ask = askAs(member);
  const open = (name = 'main') => ask('GET widgets/dashboardsettings/:name', {}, { name });
  return { member, ask, open };
}

/**
 * The cast hides a missing card from the compiler, so a wrong name only fails where the result is
 * first read, for example at `.id`.
 */
const named = ({ widgets }: DashboardRecord, name: string) =>
  widgets.find(({ sett }) => sett.name === name) as WidgetInsight;
const names = ({ widgets }: DashboardRecord) => widgets.map(({ sett }) => sett.name);

test.beforeEach(() => start('2026-12-24'));

test('a card leaves out the accounts that were hidden, and shows those that are linked later', () => {
  const { ask, open } = as('member');
  const { dashboardName, widgets } = open();
  const card = widgets.find(({ type }) => type === '#ACCOUNT_BALANCES') as WidgetInsight<'#ACCOUNT_BALANCES'>;
  // Only `hiddenAccountIds` is listed as changed, so the card's other settings stay as stored.
  // Each call replaces the whole hidden list, and `hide([])` therefore gives the full list to
  // compare with.
  const hide = (hiddenAccountIds: string[]) => {
    const widget = { ...card.sett, id: card.id, type: card.type, hiddenAccountIds };
    const settings = { dashboardName, widgetId: card.id, widget, changed: ['hiddenAccountIds' as const] };
    const { data } = ask('POST widgets/dashboardsettings/widget-data', settings);
    return (data as WidgetValues['#ACCOUNT_BALANCES']).accounts.map(({ accountId }) => accountId);
  };
  const [first = '', ...others] = hide([]);
  expect(hide([first])).toEqual(others);
  const data = { requestId: '', name: 'Piggy bank', qfLoanType: 'Cash in Hand', balance: 5 };
  const { id } = ask('POST budgeting/accounts', data);
  // The setting stores what is hidden rather than what is shown. That is why a new account appears
  // although the card was saved with the same list as before.
  expect(hide([first])).toContain(id);
});

test('a page that was opened earlier arranges cards without undoing what has changed since', () => {
  // The two members take different paths when the cards are arranged. 'member' already has
  // 'user_Main', while the main dashboard of 'monthly' is still 'default_MAIN' and gets renamed by
  // that request.
  for (const who of ['member', 'monthly']) {
    const { ask, open } = as(who);
    const old = open();
    const { dashboardName } = old;
    const [worth, debt] = [named(old, 'Net worth'), named(old, 'Debt')];
    const settings = { dashboardName, widgetId: worth.id };
    const renamed = { ...worth.sett, id: worth.id, type: worth.type, name: 'Mine' };
    ask('POST widgets/dashboardsettings/widget-data', { ...settings, widget: renamed, changed: ['name'] });
    // This is built from the old page, so it still carries the name 'Net worth'. The new name
    // 'Mine' survives only because `changed` lists nothing but the width.
    const wide = { ...worth.sett, id: worth.id, type: worth.type, width: 'LARGE' as const };
    ask('POST widgets/dashboardsettings/widget-data', { ...settings, widget: wide, changed: ['width'] });
    ask('DELETE widgets/dashboardsettings/widget/:name/:id', {}, { name: dashboardName, id: debt.id });
    const data = { dashboardName, type: '#SPENDING_LATEST' as const, requestId: who };
    ask('POST widgets/dashboardsettings/widget', data);

    // The old page still lists the deleted debt card and doesn't know the card that was just
    // added. The request must neither bring back the first nor drop the second.
    const widgets = old.widgets.toReversed();
    const after = ask('POST widgets/dashboardsettings', { dashboardName: 'user_Main', live: true, widgets });
    const expected = names(old)
      .filter((name) => name !== 'Debt')
      .map((name) => (name === 'Net worth' ? 'Mine' : name));
    // If the old page had the cards Net worth, Debt and X, the result is X, Mine, Latest spending:
    // the reversed order without the deleted card, then the unknown card at the end.
    expect(names(after)).toEqual([...expected.toReversed(), 'Latest spending']);
    expect(named(after, 'Mine').sett.width).toBe('LARGE');
    expect(open()).toEqual(after);
    // For 'monthly', the layout must turn into 'user_Main' instead of staying next to a new
    // dashboard of that name.
    expect(after.dashboards?.filter((name) => name === 'user_Main')).toHaveLength(1);
  }
});

test('a renamed dashboard is still found by its old name, and no second one appears', () => {
  const { member, ask, open } = as('member');
  const old = open('user_Travel');
  ask('POST widgets/dashboardsettings', {
    dashboardName: 'user_Trips',
    oldName: 'user_Travel',
    live: false,
    widgets: [],
  });
  // The old page sends 'user_Travel' without an `oldName`, so the lookup itself has to accept a
  // former name. The options are undefined because null would ask for a new dashboard.
  const moved = ask('POST widgets/dashboardsettings', {
    ...old,
    customizationOptions: undefined,
    widgets: old.widgets.toReversed(),
  });
  expect(moved).toMatchObject({ dashboardName: 'user_Trips', dashboards: ['user_Main', 'user_Trips'] });

  // The main dashboard stays the main one, whatever its name.
  ask('POST widgets/dashboardsettings', { dashboardName: 'user_Home', oldName: 'user_Main', live: true, widgets: [] });
  expect(open()).toMatchObject({ dashboardName: 'user_Home', live: true, dashboards: ['user_Home', 'user_Trips'] });
  expect(landingOf(member)).toBeUndefined();
});

test('only dashboards that the member has created can be deleted', () => {
  const { ask, open } = as('monthly');
  // The characters %, _ and / can have a meaning in addresses or search patterns. Here they are
  // plain parts of the name, which has to come through unchanged when it is listed and deleted.
  // The null options are what makes this request create a dashboard.
  ask('POST widgets/dashboardsettings', {
    dashboardName: 'user_50%_/_Trips',
    live: false,
    widgets: [{ type: '#CURRENT_DEBT' }],
    customizationOptions: null,
  });
  const remove = (name: string) => ask('DELETE widgets/dashboardsettings/:name', {}, { name });
  // The main dashboard of 'monthly' isn't their own either, but the check for the main one comes
  // first and decides the message.
  expect(remove('default_MAIN').message).toBe('You cannot delete your main dashboard');
  // These are refused for different reasons, such as 'user_Unknown' because no such dashboard
  // exists, so only the error flag is compared.
  for (const name of ['spendinginsights', 'default_INVESTMENTS', 'user_Unknown']) expect(remove(name).error).toBe(true);
  expect(open().dashboards).toEqual(['default_MAIN', 'user_50%_/_Trips']);
  expect(remove('user_50%_/_Trips').error).toBeUndefined();
  expect(open().dashboards).toEqual(['default_MAIN']);
});

test("a reset keeps the cards of the member's own dashboards, and brings back ours", () => {
  const { ask, open } = as('member');
  const { widgets } = open('user_Travel');
  const [first] = widgets as [WidgetInsight];
  const widget = {
    ...first.sett,
    id: first.id,
    type: first.type,
    name: 'Abroad',
    timeFrameOption: 'THIS_YEAR' as const,
  };
  // Without `changed`, all settings in `widget` count as sent, so both the name and the time frame
  // are stored.
  ask('POST widgets/dashboardsettings/widget-data', { dashboardName: 'user_Travel', widgetId: first.id, widget });
  // The comparison includes the ids: the reset has to drop 'Abroad' and 'THIS_YEAR' but keep the
  // same card ids.
  expect(ask('POST widgets/dashboardsettings/reset', { dashboardName: 'user_Travel' }).widgets).toEqual(widgets);
  const main = ask('POST widgets/dashboardsettings/reset', { dashboardName: 'user_Main' });
  // The main dashboard of 'monthly' is still untouched and serves as the model. Only the names are
  // compared, so differing ids or values don't matter.
  expect(names(main)).toEqual(names(as('monthly').open()));
});

test('cards compare only if the member wants that, and only with periods that are known as a whole', () => {
  const { member, ask, open } = as('member');
  const record = open();
  const { id, type, sett } = named(record, 'Spending over time');
  // Each call starts from the settings that were read at the beginning and replaces all stored
  // ones, so the changes of one check don't carry over to the next.
  const previous = (changes: object) => {
    const widget = { ...sett, ...changes, id, type };
    const data = { dashboardName: record.dashboardName, widgetId: id, widget };
    return ask('POST widgets/dashboardsettings/widget-data', data).data as { previous: number[] | null };
  };
  expect(previous({}).previous).not.toBeNull();
  expect(previous({ previousTimeFrameOption: undefined }).previous).toBeNull();
  expect(previous({ timeFrameOption: 'LAST_12_MONTHS' }).previous).toBeNull();
  // A yearly bill was entered with its last payment, and nothing else of that time.
  const bill = { subscriptionFrequency: 'YEARLY', transactionDatetime: '2024-12-03T12:00:00' };
  // An existing transaction serves as the template, so the added ones have all the fields that a
  // stored transaction needs.
  const [last] = member.money.transactions;
  // Seen from 2026-12-24, the twelve months before the last twelve reach back to around December
  // 2024. One bill from then makes the history look long enough, though the months after it are
  // unknown.
  if (last) member.money.transactions.push({ ...last, ...bill });
  expect(previous({ timeFrameOption: 'LAST_12_MONTHS' }).previous).toBeNull();
  // After an early purchase, nothing was entered for months.
  if (last) member.money.transactions.push({ ...last, transactionDatetime: '2024-12-02T12:00:00' });
  // The transactions add up, so the bill is still there too. An early date alone must not count as
  // a known period.
  expect(previous({ timeFrameOption: 'LAST_12_MONTHS' }).previous).toBeNull();
});

/**
 * Tells whether the spending card offers a comparison. The dashboard is opened anew on each call,
 * because `start` may have replaced the data in between.
 */
const compared = (name = 'declined'): boolean => {
  const { ask, open } = as(name);
  const dashboardName = 'spendinginsights';
  const { id: widgetId } = named(open(dashboardName), 'Latest spending');
  const { data } = ask('POST widgets/values', { dashboardName, widgetId });
  return (data as WidgetValues['#SPENDING_LATEST']).previousTotal !== null;
};

test('a month is not compared once the banks no longer report to the end of it', () => {
  start('2026-12-25');
  expect(compared()).toBe(true);
  setClock('2027-01-20T12:00:00'); // the plan has ended by then, because it wasn't paid
  expect(compared()).toBe(false);
  // The same day and card, but another member: this shows that the later date alone doesn't stop
  // the comparison.
  expect(compared('monthly')).toBe(true);
  start('2026-12-25', ['expired-link']); // one of several banks wants a new login
  setClock('2027-01-20T12:00:00');
  expect(compared('monthly')).toBe(false);
});

test('a month is not compared while most of it is still to be imported', () => {
  start('2027-01-03', ['empty']);
  const { member, ask } = as('monthly');
  const account = { requestId: '', name: 'Checking', qfLoanType: 'Bank Account', balance: 900 };
  const { id } = ask('POST budgeting/accounts', account);
  // On January 3 the entries reach up to the day before. On January 20 the last one is still from
  // January 2, so most of the month is missing and a comparison would make spending look too low.
  const days = ['2026-11-02', '2026-11-26', '2026-12-02', '2026-12-26', '2027-01-02'];
  const file = ['Date,Name,Amount', ...days.map((day) => `${day},Rent,-500`)].join('\n');
  // The file has no column for the account, so the map says which one its rows belong to.
  importFile(member, file, { preview: false, account_map: { '': id } });
  expect(compared('monthly')).toBe(true);
  goTo(member, '2027-01-20');
  expect(compared('monthly')).toBe(false);
});

test('a dashboard says that it counts everything if its only label was deleted, until the member saves that', () => {
  const { ask, open } = as('member');
  const dashboard = { dashboardName: 'user_Travel', live: false, widgets: [] };
  const limitTo = (labels: string[]) =>
    ask('POST widgets/dashboardsettings', { ...dashboard, customizationOptions: { accounts: [], labels } });
  expect(limitTo(['Work']).limits).toEqual(['Work']);
  ask('DELETE budgeting/labels/:id', {}, { id: '4' });
  // The options stay an object with empty lists instead of becoming null. That keeps a dashboard
  // that has lost its limits apart from one without any.
  expect(open('user_Travel')).toMatchObject({ limits: [], customizationOptions: { accounts: [], labels: [] } });
  // Saving empty lists on purpose is what turns the options into null.
  expect(limitTo([]).customizationOptions).toBeNull();
});

test('a balance that was last updated in another year shows which one', () => {
  start('2026-12-25');
  const { ask, open } = as('declined');
  const { dashboardName, widgets } = open();
  const widgetId = widgets.find(({ type }) => type === '#ACCOUNT_BALANCES')?.id ?? '';
  // Both days look at the same update of January 5, 2027. In 2027 the day is enough, and from 2028
  // on the year has to be added.
  for (const [today, updated] of [
    ['2027-01-20', 'Jan 5'], // the plan has ended since, because it wasn't paid
    ['2028-01-02', 'Jan 5, 2027'],
  ] as const) {
    setClock(`${today}T12:00:00`);
    const { data } = ask('POST widgets/values', { dashboardName, widgetId });
    expect((data as WidgetValues['#ACCOUNT_BALANCES']).accounts[0]?.dateReportedShort).toBe(updated);
  }
});

test('what is not known about an account or a month is not shown as $0', () => {
  const { ask, open } = as('member');
  const account = { requestId: '', name: 'Corner Bank', qfLoanType: 'Bank Account', balance: 500 };
  const { id: accountId } = ask('POST budgeting/accounts', account);
  ask('POST budgeting/transactions', {
    ...blankTransaction,
    transactionDatetime: `${dayFromNow(0)}T12:00:00`,
    amount: 80,
    userDisplayMerchantName: 'Corner Shop',
    userSubcategoryId: 2_000_003_000,
    accountId,
  });
  const widgets = (['#SPENDING_LATEST', '#INCOME_AFTER_EXPENSES'] as const).map((type) => ({ type }));
  const dashboardName = 'user_Corner';
  ask('POST widgets/dashboardsettings', { dashboardName, live: false, widgets, customizationOptions: null });
  const customizationOptions = { accounts: [accountId], labels: [] };
  // A new dashboard starts without limits whatever is sent, so the limit to this account needs a
  // second request.
  ask('POST widgets/dashboardsettings', { dashboardName, live: false, widgets: [], customizationOptions });
  const [latest, months] = open(dashboardName).widgets.map(
    ({ id: widgetId }) => ask('POST widgets/values', { dashboardName, widgetId }).data,
  );
  // The account is new, so nothing is known about the month before. A total of 0 would claim that
  // nothing was spent.
  expect(latest).toMatchObject({ total: 80, previousTotal: null });
  // `toMatchObject` compares the length of lists as well, so an earlier month with a 0 would fail
  // here.
  expect(months).toMatchObject({ expenses: [80] });
});

test('cards show what was bought: neither what is planned nor what was returned', () => {
  const { ask, open } = as('member');
  // Enters 900 for a day counted from today. 40 days ahead makes it a planned purchase, and with
  // `income` the same amount comes back as a return.
  const enter = (name: string, later: number, income = false, userSubcategoryId = 2_000_007_000) =>
    ask('POST budgeting/transactions', {
      ...blankTransaction,
      transactionDatetime: `${dayFromNow(later)}T23:59:59`,
      amount: 900,
      income,
      userDisplayMerchantName: name,
      userSubcategoryId,
      accountId: ask('GET budgeting/accounts/ac')[0]?.id ?? '',
    });
  const types = ['#RECENT_TRANSACTIONS', '#SPENDING_PRIORITY', '#LARGEST_NICE_TO_HAVE_EXPENSES'] as const;
  const dashboardName = 'user_Bought';
  const widgets = types.map((type) => ({ type }));
  ask('POST widgets/dashboardsettings', { dashboardName, live: false, widgets, customizationOptions: null });
  // The values come in the order of `types`, so index 2 is the card with the largest nice-to-have
  // expenses.
  const values = () =>
    open(dashboardName).widgets.map(({ id: widgetId }) => ask('POST widgets/values', { dashboardName, widgetId }).data);
  const before = values();
  enter('Trip', 40);
  expect(values()).toEqual(before);
  enter('TV World', 0);
  expect(values()[2]).not.toEqual(before[2]);
  enter('TV World', 0, true);
  // The return cancels the purchase of 900. The first card is left out because it lists recent
  // transactions, among which both entries may appear.
  expect(values().slice(1)).toEqual(before.slice(1));
  // It could be the rent.
  enter('Elm Court', 0, false, roles.uncategorized);
  const [, needs, nice] = values();
  expect(needs).toMatchObject({ rows: expect.arrayContaining([expect.objectContaining({ name: 'Uncategorized' })]) });
  expect(nice).toEqual(before[2]);
});
