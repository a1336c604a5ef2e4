const prefix = 'Dashboard - ';

export interface Landings {
  /** Shown names of the dashboards that everybody has. */
  dashboards: readonly string[];
  /** Their stored names. */
  dashboardsMap: Readonly<Record<string, string>>;
  /** Stored as they are shown. */
  walletpages: readonly string[];
}

/** What is stored for a shown choice. A dashboard of the member's own may be called like a page. */
export function landingKey(choice: string, { dashboards, dashboardsMap, walletpages }: Landings): string {
  const name = choice.startsWith(prefix) ? choice.slice(prefix.length) : choice;
  const own = name !== choice && !dashboards.includes(name);
  const known = Object.hasOwn(dashboardsMap, name) ? dashboardsMap[name] : undefined;
  if (known) return known;
  if (walletpages.includes(name) && !own) return name;
  return `user_${name.replace(/ /g, '_')}`;
}

/** The other way round. */
export function landingChoice(key: string, { dashboardsMap }: Landings): string {
  const [builtIn] = Object.entries(dashboardsMap).find(([, stored]) => stored === key) ?? [];
  if (builtIn) return prefix + builtIn;
  return key.startsWith('user_') ? prefix + key.slice(5).replace(/_/g, ' ') : key;
}

/** The member's own dashboards by their stored names. Without a list from the service those count that are kept. */
export function ownDashboards(answer: unknown, kept: readonly string[] = []): string[] {
  const names = Array.isArray(answer)
    ? (answer as { dashboardName: string }[])
        .map(({ dashboardName }) => dashboardName)
        .filter((name) => name.includes('user_') && name.toLowerCase() !== 'user_main')
    : [...kept];
  return names.sort();
}
