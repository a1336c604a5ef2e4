/*
 * Answers the requests that open, save, reset and delete dashboards and their cards. Handlers find
 * the stored dashboard by name, change it in place and mostly answer through `shown`, which adds
 * what is worked out for each request: menu options, names of limits and the values of the first
 * cards. A member's main dashboard can start as our layout and becomes their own, as 'user_Main',
 * when it is first saved under that name. The checks rely on `refuse` not returning, so they have
 * to stand before the first change to the data.
 */
import { widgetKinds } from '../../contract/dashboard.ts';
import type {
  DashboardRecord,
  ListedWidget,
  WidgetInsight,
  WidgetKind,
  WidgetSettings,
  WidgetType,
} from '../../contract/dashboard.ts';
import { accountId, accountsOf, everyAccount, nameOf } from '../figures/account.ts';
import { dayFromNow } from '../core/clock.ts';
import { refuse } from '../core/errors.ts';
import { isSynced } from '../accounts/holdings.ts';
import { on } from '../calls/registry.ts';
import { arrange, checkFree, dashboardNames, dashboardOf, isOwn, mainOf } from '../people/dashboards.ts';
import { firstWidgets, layout, ourMain, type StoredDashboard } from '../seed/dashboards.ts';
import type { Member } from '../state.ts';
import { valuesOf } from '../widget-values.ts';

type Limits = NonNullable<DashboardRecord['customizationOptions']>;

const own = 'user_Main';
const kindOf = (type: WidgetType): WidgetKind => widgetKinds[type];

/** The options in a card's menu. */
function available(member: Member, type: WidgetType): Record<string, string> {
  // Without a synced investment account, the performance card has nothing to choose.
  const bare =
    type === '#INVESTMENT_PERFORMANCE' &&
    !accountsOf(member).some((account) => account.Key === 'inv' && isSynced(account));
  // The budget card always shows the current month's name, so it can't be renamed.
  if (type === '#MONTH_BUDGET') return { hide: '' };
  // A bare performance card gets only 'size' and 'hide'. Other cards also get 'name' and the
  // options of their kind, if it has some.
  const options = bare ? ['size', 'hide'] : ['name', 'size', ...(kindOf(type).options ?? []), 'hide'];
  return Object.fromEntries(options.map((option) => [option, '']));
}

const existing = (member: Member, name: string): StoredDashboard =>
  dashboardOf(member, name) ?? refuse('This dashboard no longer exists.');

const widgetOf = ({ widgets }: DashboardRecord, id: string): WidgetInsight =>
  widgets.find((widget) => widget.id === id) ?? refuse('This widget is no longer on your dashboard.');

/**
 * A card or dashboard may still be limited to an account that is gone. It then gets a general text
 * instead of failing to open.
 */
const accountName = (member: Member, id: string): string => {
  const account = accountsOf(member).find((account) => accountId(account) === id);
  return account ? nameOf(account) : 'a closed account';
};

/** The cards that most members see first. Their values are sent with the dashboard, so that they appear at once. */
const first_seen: WidgetType[] = ['#CREDIT_SCORE', '#ACCOUNT_BALANCES'];

/** A dashboard as the app gets it. */
const shown = (member: Member, record: StoredDashboard): DashboardRecord => ({
  dashboardName: record.dashboardName,
  customizationOptions: record.customizationOptions,
  live: record.dashboardName === mainOf(member).dashboardName,
  dashboards: dashboardNames(member),
  today: dayFromNow(0),
  globalOptions: Object.fromEntries(record.widgets.map(({ id, type }) => [id, { available: available(member, type) }])),
  limits: [
    ...(record.customizationOptions?.accounts ?? []).map((id) => accountName(member, id)),
    ...(record.customizationOptions?.labels ?? []),
  ],
  widgets: record.widgets.map((widget) => {
    const { type, sett } = widget;
    // Without an account, or with 'all', this is a falsy value, and spreading that adds no
    // `account` field.
    const limited = sett.accountId && sett.accountId !== 'all' && { account: accountName(member, sett.accountId) };
    return { ...widget, ...limited, ...(first_seen.includes(type) && { data: valuesOf(member, type, sett, record) }) };
  }),
});

on('GET widgets/dashboardsettings/:name', 'viewer', ({ member, params: { name } }) =>
  shown(member, dashboardOf(member, name) ?? refuse('not found')),
);

// These are the stored records themselves, without the fields that `shown` adds.
on('GET widgets/dashboardsettings/all', 'viewer', ({ member }) => member.dashboards);

on(
  'POST widgets/dashboardsettings',
  'editor',
  ({ member, data: { dashboardName, widgets, oldName, customizationOptions } }) => {
    // Null options ask for a new dashboard, missing options leave the limits as they are, and an
    // object changes them.
    if (customizationOptions === null) return shown(member, create(member, dashboardName, widgets));

    const main = mainOf(member);
    const is_ours = main.dashboardName === ourMain;
    // Another tab has already changed our layout into the member's own dashboard, so this older change is dropped.
    if (oldName === ourMain && !is_ours) return shown(member, main);
    // For a main dashboard still named as ours, a request for 'user_Main' means that one, though
    // nothing is stored under the name yet. Without this case, the lookup by name could not find
    // it.
    const becomes_own = dashboardName === own && is_ours;
    const record = becomes_own ? main : existing(member, oldName ?? dashboardName);
    if (becomes_own || oldName) rename(member, record, dashboardName);
    // This has to follow the rename, so that `isOwn` judges the dashboard as it is now.
    record.live = record === main && isOwn(record);
    arrange(record, widgets);
    if (customizationOptions) {
      // Later parts win, so a list that isn't sent stays as stored. With accounts ['x'] and labels
      // ['Work'] stored, sending only labels [] gives accounts ['x'] and labels [].
      const limits = { accounts: [], labels: [], ...record.customizationOptions, ...customizationOptions };
      const is_limited = Object.values(limits).some(({ length }) => length);
      // Whether there are limits is judged by what was chosen, before deleted entries are removed.
      // If the only chosen label is gone, empty lists are stored instead of null.
      record.customizationOptions = is_limited ? stillThere(member, limits) : null;
    }
    return shown(member, record);
  },
);

/** Without the accounts and labels that were deleted while the member chose. Nothing would be counted with them. */
function stillThere(member: Member, { accounts, labels }: Limits): Limits {
  const ids = everyAccount(member).map(accountId);
  const texts = member.money.labels.map(({ labelText }) => labelText);
  return { accounts: accounts.filter((id) => ids.includes(id)), labels: labels.filter((text) => texts.includes(text)) };
}

function create(member: Member, dashboardName: string, widgets: ListedWidget[]): StoredDashboard {
  checkFree(member, dashboardName);
  // This name is reserved for our layout, once the member has changed it.
  if (dashboardName === own) refuse('A dashboard with this name already exists');
  // All cards are made before the dashboard is stored, so an unknown type refuses the request
  // without leaving half a dashboard behind.
  const cards = widgets.map(({ type, sett }) => newCard(type, sett));
  const record = { dashboardName, live: false, widgets: cards, customizationOptions: null };
  member.dashboards.push(record);
  return record;
}

function rename(member: Member, record: StoredDashboard, name: string): void {
  const before = record.dashboardName;
  // Saving under the same name is no rename. It must end here, before the name is checked for
  // being free and added to the former ones.
  if (name === before) return;
  checkFree(member, name);
  // Of the dashboards that aren't the member's own, only our main layout may take a new name.
  if (!isOwn(record) && before !== ourMain) refuse('This dashboard cannot be renamed.');
  // If this dashboard is the member's start page, it stays that.
  if (member.privateInfo.selectedLandingPage === before) member.privateInfo.selectedLandingPage = name;
  // Former names add up: after 'user_Travel' becomes 'user_Trips', `formerly` ends with
  // 'user_Travel', and pages opened earlier can still refer to it.
  Object.assign(record, { dashboardName: name, formerly: [...(record.formerly ?? []), before] });
}

/**
 * `Object.hasOwn` keeps out names that every object inherits, such as 'constructor', which a plain
 * lookup would find.
 */
const newCard = (type?: WidgetType, sett?: Partial<WidgetSettings>): WidgetInsight =>
  type && Object.hasOwn(widgetKinds, type) ? layout(type, sett) : refuse('Unknown widget');

on('POST widgets/dashboardsettings/widget', 'editor', ({ member, data: { dashboardName, type, column } }) => {
  const record = existing(member, dashboardName);
  // Without a column, the key is left out altogether, so that no undefined value can replace the
  // one from the layout.
  const widget = newCard(type, column === undefined ? {} : { column });
  record.widgets.push(widget);
  return { widget, available: available(member, type), dashboard: shown(member, record) };
});

on(
  'POST widgets/dashboardsettings/widget-data',
  'editor',
  ({ member, data: { dashboardName, widgetId, widget, changed } }) => {
    const record = existing(member, dashboardName);
    const stored = widgetOf(record, widgetId);
    // With `changed`, only the listed settings are taken from the request. If 'Mine' and a small
    // width are stored and an old page sends 'Net worth' and LARGE with changed ['width'], the
    // result is 'Mine' and LARGE. Without `changed`, the sent settings replace all stored ones.
    const is_sent = (key: string): boolean => !changed || changed.includes(key as keyof WidgetSettings);
    const unchanged = Object.entries(stored.sett).filter(([key]) => !is_sent(key));
    // The id and type belong to the card itself and must not end up among its settings.
    const sent = Object.entries(widget).filter(([key]) => is_sent(key) && key !== 'id' && key !== 'type');
    stored.sett = Object.fromEntries([...unchanged, ...sent]) as unknown as WidgetSettings;
    // One of them may have been deleted while the member chose.
    const { categories } = member.money;
    // A card without a choice of categories keeps undefined here, which is not the same as an
    // empty list.
    stored.sett.parentCategoryIds = stored.sett.parentCategoryIds?.filter((id) =>
      categories.some(({ userCategoryId, isDeleted }) => userCategoryId === id && !isDeleted),
    );
    return { data: valuesOf(member, stored.type, stored.sett, record), dashboard: shown(member, record) };
  },
);

on('POST widgets/values', 'viewer', ({ member, data: { dashboardName, widgetId } }) => {
  const record = existing(member, dashboardName);
  const { type, sett } = widgetOf(record, widgetId);
  return { data: valuesOf(member, type, sett, record) };
});

on('DELETE widgets/dashboardsettings/widget/:name/:id', 'editor', ({ member, params: { name, id } }) => {
  const record = existing(member, name);
  // An id that isn't there removes nothing and is no error, so deleting a card twice does no harm.
  record.widgets = record.widgets.filter((widget) => widget.id !== id);
  return { dashboard: shown(member, record) };
});

on('DELETE widgets/dashboardsettings/:name', 'editor', ({ member, params: { name } }) => {
  const record = existing(member, name);
  // This comes first because a main dashboard can be the member's own, and the next check would
  // let it pass.
  if (record === mainOf(member)) refuse('You cannot delete your main dashboard');
  if (!isOwn(record)) refuse('You can only delete dashboards that you have created');
  member.dashboards = member.dashboards.filter((other) => other !== record);
  const { privateInfo } = member;
  // Compares with the stored name, since `name` may be one that the dashboard had before.
  if (privateInfo.selectedLandingPage === record.dashboardName) privateInfo.selectedLandingPage = 'Main';
});

on('POST widgets/dashboardsettings/reset', 'editor', ({ member, data: { dashboardName } }) => {
  const record = existing(member, dashboardName);
  // Our layouts get their original cards back. Other dashboards keep their cards, which only lose their settings.
  const is_layout = record === mainOf(member) || !isOwn(record);
  // Cards of the member's own dashboards keep their ids, so pages that are already open can still
  // address them.
  record.widgets = is_layout
    ? firstWidgets(record.dashboardName)
    : record.widgets.map(({ id, type }) => ({ ...layout(type), id }));
  record.customizationOptions = null;
  return shown(member, record);
});
