import type { PageRow } from '../../shared/page/area';
import type { modules } from './modules';

export const routes: PageRow<keyof typeof modules>[] = [
  {
    path: 'identity-protection',
    title: 'Identity Protection',
    kind: 'main',
    module: 'modules:/Pages/identity-monitoring/identity-monitoring-module',
    shouldRefresh: true,
  },
  {
    path: 'identity-protection/alerts',
    title: 'Identity Alerts',
    kind: 'sub',
    module: 'modules:/Pages/identity-monitoring/breaches-module',
    shouldRefresh: true,
  },
  {
    path: 'identity-protection/dark-web',
    title: 'Dark Web Monitoring',
    kind: 'sub',
    module: 'modules:/Pages/identity-monitoring/dark-web-module',
  },
  {
    path: 'identity-protection/passwords',
    title: 'Monitored Passwords',
    kind: 'sub',
    module: 'modules:/Pages/identity-monitoring/passwords-module',
  },
  {
    path: 'identity-protection/manage-alerts',
    title: 'Transaction Alerts',
    kind: 'sub',
    module: 'modules:/Pages/identity-monitoring/manage-monitoring-alerts-module',
  },
];
