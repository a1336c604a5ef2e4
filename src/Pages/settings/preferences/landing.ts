const prefix = 'Dashboard - ';

export interface Landings {
  /** The visible names of the dashboards that every member has. */
  dashboards: readonly string[];
  /** The stored name for each visible name. */
  dashboardsMap: Readonly<Record<string, string>>;
  /** Pages that are stored under their visible name. */
  walletpages: readonly string[];
}

/** The stored name of a choice. Members can give a dashboard the same name as a page, so such a choice has a prefix. */
export function landingKey(choice: string, { dashboards, dashboardsMap, walletpages }: Landings): string {
  const name = choice.startsWith(prefix) ? choice.slice(prefix.length) : choice;
  const own = name !== choice && !dashboards.includes(name);
  const known = Object.hasOwn(dashboardsMap, name) ? dashboardsMap[name] : undefined;
  if (known) return known;
  if (walletpages.includes(name) && !own) return name;
  return `user_${name.replace(/ /g, '_')}`;
}

/** The choice for a stored name: the reverse of `landingKey`. */
export function landingChoice(key: string, { dashboardsMap }: Landings): string {
  const [builtIn] = Object.entries(dashboardsMap).find(([, stored]) => stored === key) ?? [];
  if (builtIn) return prefix + builtIn;
  return key.startsWith('user_') ? prefix + key.slice(5).replace(/_/g, ' ') : key;
}

/** The stored names of the member's own dashboards. If the service has no list, `kept` is used. */
export function ownDashboards(answer: unknown, stored: readonly string[] = []): string[] {
  const names = Array.isArray(answer)
    ? (answer as { dashboardName: string }[])
        .map(({ dashboardName }) => dashboardName)
        .filter((name) => name.includes('user_') && name.toLowerCase() !== 'user_main')
    : [...stored];
  return names.sort();
}
