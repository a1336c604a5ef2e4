import { widgetKinds } from '../../contract/dashboard.ts';
import type { DashboardRecord, WidgetInsight, WidgetKind, WidgetType } from '../../contract/dashboard.ts';
import { accountsOf } from '../figures/account.ts';
import { planOf } from '../figures/plan.ts';
import { refuse } from '../core/errors.ts';
import { isSynced } from '../accounts/portfolio.ts';
import { on } from '../core/registry.ts';
import { firstWidgets, layout } from '../seed/dashboards.ts';
import type { Member } from '../core/state.ts';
import { valuesOf } from '../widget-values.ts';

const viewer = { by: 'viewer', plan: 'basic' } as const;
const editor = { by: 'editor', plan: 'basic' } as const;

const main = 'user_Main';
const kindOf = (type: WidgetType): WidgetKind => widgetKinds[type];

/** What the menu of each card offers. */
function available(member: Member, type: WidgetType): Record<string, string> {
  // Without a linked account there is no performance to choose from.
  const bare =
    type === '#INVESTMENT_PERFORMANCE' && !accountsOf(member).some((one) => one.Key === 'inv' && isSynced(one));
  const options = bare ? ['size', 'hide'] : ['name', 'size', ...(kindOf(type).options ?? []), 'hide'];
  return Object.fromEntries(options.map((option) => [option, '']));
}

const findDashboard = (member: Member, name: string): DashboardRecord | undefined =>
  member.dashboards.find(({ dashboardName }) => dashboardName === name);

function widgetOf(member: Member, dashboardName: string, id: string): WidgetInsight {
  const found = findDashboard(member, dashboardName)?.widgets.find((widget) => widget.id === id);
  return found ?? refuse('This widget is no longer on your dashboard.');
}

/** With the score in it, so that the first card waits for nothing else. */
const shown = (member: Member, record: DashboardRecord): DashboardRecord => ({
  ...record,
  globalOptions: Object.fromEntries(record.widgets.map(({ id, type }) => [id, { available: available(member, type) }])),
  widgets: record.widgets.map((widget) =>
    widget.type === '#CREDIT_SCORE' ? { ...widget, data: valuesOf(member, widget.type, widget.sett, record) } : widget,
  ),
});

on(
  'GET widgets/dashboardsettings/:name',
  ({ member, params: { name } }) => {
    const wanted = name === 'main' ? (findDashboard(member, main) ?? findDashboard(member, 'default_MAIN')) : undefined;
    return shown(member, wanted ?? findDashboard(member, name) ?? refuse('not found'));
  },
  viewer,
);

on('GET widgets/dashboardsettings/all', ({ member }) => member.dashboards, viewer);

on(
  'POST widgets/dashboardsettings',
  ({ member, data: { dashboardName, live, widgets, oldName, customizationOptions, requestId } }) => {
    const taken = findDashboard(member, dashboardName);
    if (taken && (requestId || (oldName && oldName !== dashboardName)))
      refuse('A dashboard with this name already exists');

    const record = taken ?? findDashboard(member, oldName ?? '');
    const stored: DashboardRecord = {
      dashboardName,
      live: live || record?.live || false,
      widgets: widgets.map((widget) => completed(widget, record)),
      customizationOptions: customizationOptions ?? record?.customizationOptions ?? null,
    };
    // Whoever begins on it still does.
    if (record && member.privateInfo.selectedLandingPage === record.dashboardName)
      member.privateInfo.selectedLandingPage = dashboardName;
    if (record) member.dashboards[member.dashboards.indexOf(record)] = stored;
    else member.dashboards.push(stored);
    if (stored.live) for (const other of member.dashboards) other.live = other === stored;
    return shown(member, stored);
  },
  editor,
);

/** Only its kind comes with a new widget; its values are never taken from outside. */
function completed({ id, type, sett }: Partial<WidgetInsight>, record?: DashboardRecord): WidgetInsight {
  const held = record?.widgets.find((widget) => widget.id === id);
  const kind = type ?? held?.type;
  if (!kind || !(kind in widgetKinds)) refuse('Unknown widget');
  return { ...layout(kind), ...held, ...(id && { id }), type: kind, ...(sett && { sett }) };
}

on(
  'POST widgets/dashboardsettings/widget',
  ({ member, data: { dashboardName, type } }) => {
    const record = findDashboard(member, dashboardName) ?? refuse('This dashboard no longer exists.');
    const widget = layout(type);
    record.widgets.push(widget);
    return { widget, available: available(member, type) };
  },
  editor,
);

on(
  'POST widgets/dashboardsettings/widget-data',
  ({ member, data: { dashboardName, widgetId, widget } }) => {
    const held = widgetOf(member, dashboardName, widgetId);
    const sett = { ...widget, id: undefined, type: undefined };
    held.sett = sett;
    return { data: valuesOf(member, held.type, sett, findDashboard(member, dashboardName)) };
  },
  editor,
);

on(
  'POST widgets/values',
  ({ member, data: { dashboardName, widgetId } }) => {
    const { type, sett } = widgetOf(member, dashboardName, widgetId);
    return { data: valuesOf(member, type, sett, findDashboard(member, dashboardName)) };
  },
  viewer,
);

on(
  'DELETE widgets/dashboardsettings/widget/:name/:id',
  ({ member, params: { name, id } }) => {
    const record = findDashboard(member, name) ?? refuse('This dashboard no longer exists.');
    record.widgets = record.widgets.filter((widget) => widget.id !== id);
    return {};
  },
  editor,
);

on(
  'DELETE widgets/dashboardsettings/:name',
  ({ member, params: { name } }) => {
    if (findDashboard(member, name)?.live) refuse('You cannot delete your main dashboard');
    member.dashboards = member.dashboards.filter(({ dashboardName }) => dashboardName !== name);
    if (member.privateInfo.selectedLandingPage === name) member.privateInfo.selectedLandingPage = 'Main';
    return {};
  },
  editor,
);

on(
  'POST widgets/dashboardsettings/reset',
  ({ member, data: { dashboardName } }) => {
    const record = findDashboard(member, dashboardName) ?? refuse('This dashboard no longer exists.');
    record.widgets = firstWidgets(dashboardName, planOf(member));
    record.customizationOptions = null;
    return shown(member, record);
  },
  editor,
);
