import type { PageRow } from '../../shared/page/area';
import type { modules } from './modules';

const module = 'modules:/Pages/homepage/app-login';

export const routes: PageRow<keyof typeof modules>[] = [
  { path: 'applogin', title: 'Log in', module },
  { path: 'homepage', title: 'Quillfin', module, export: 'homePageModule' },
  { path: 'join', title: 'Join', module, export: 'joinPageModule' },
  { path: 'join/login', title: 'Log in', module, export: 'joinPageModule' },
];
