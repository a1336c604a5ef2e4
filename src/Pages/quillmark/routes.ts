import type { PageRow } from '../../shared/page/area';
import type { modules } from './modules';

export const routes: PageRow<keyof typeof modules>[] = [
  {
    path: 'quillmark',
    title: 'Quillmark',
    kind: 'main',
    module: 'modules:/Pages/quillmark/quillmark-page',
    shouldRefresh: true,
  },
  {
    path: 'quillmark/credit',
    title: 'Credit',
    kind: 'sub',
    module: 'modules:/Pages/quillmark/quillmark-credit',
    shouldRefresh: true,
  },
  {
    path: 'quillmark/spending',
    title: 'Spending',
    kind: 'sub',
    module: 'modules:/Pages/quillmark/quillmark-debt',
    shouldRefresh: true,
  },
  {
    path: 'quillmark/spending/expenses',
    title: 'Monthly Expenses',
    kind: 'sub',
    module: 'modules:/Pages/quillmark/quillmark-debt',
    export: 'ExpensesPageModule',
  },
  {
    path: 'quillmark/retirement/income',
    title: 'Retirement',
    kind: 'step',
    menu: false,
    module: 'modules:/Pages/quillmark/quillmark-income',
    shouldRefresh: true,
  },
  {
    path: 'quillmark/retirement/income/:kind',
    title: 'Retirement',
    kind: 'step',
    module: 'modules:/Pages/quillmark/quillmark-income',
    export: 'SourcesPageModule',
  },
  {
    path: 'quillmark/retirement/income/:kind/:source',
    title: 'Retirement',
    kind: 'step',
    module: 'modules:/Pages/quillmark/quillmark-income',
    export: 'SourcesPageModule',
  },
  {
    path: 'quillmark/emergency',
    title: 'Emergency Preparedness',
    kind: 'sub',
    module: 'modules:/Pages/quillmark/quillmark-emergency',
    shouldRefresh: true,
  },
  {
    path: 'quillmark/emergency/:part',
    title: 'Emergency Preparedness',
    kind: 'step',
    module: 'modules:/Pages/quillmark/quillmark-emergency',
    export: 'PartPageModule',
  },
];
