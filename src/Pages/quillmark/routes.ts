import type { PageRow } from '../../shared/page/area';
import type { modules } from './modules';

export const routes: PageRow<keyof typeof modules>[] = [
  { path: 'quillmark', title: 'Quillmark', module: 'modules:/Pages/quillmark/quillmark-page', shouldRefresh: true },
  {
    path: 'quillmark/credit',
    title: 'Credit',
    module: 'modules:/Pages/quillmark/quillmark-credit',
    shouldRefresh: true,
  },
  {
    path: 'quillmark/spending',
    title: 'Spending',
    module: 'modules:/Pages/quillmark/quillmark-debt',
    shouldRefresh: true,
  },
  {
    path: 'quillmark/spending/expenses',
    title: 'Monthly Expenses',
    module: 'modules:/Pages/quillmark/quillmark-debt',
    export: 'ExpensesPageModule',
  },
  {
    path: 'quillmark/retirement/income',
    title: 'Retirement',
    module: 'modules:/Pages/quillmark/quillmark-income',
    shouldRefresh: true,
  },
  {
    path: 'quillmark/retirement/income/:kind',
    title: 'Retirement',
    module: 'modules:/Pages/quillmark/quillmark-income',
    export: 'SourcesPageModule',
  },
  {
    path: 'quillmark/retirement/income/:kind/:index',
    title: 'Retirement',
    module: 'modules:/Pages/quillmark/quillmark-income',
    export: 'SourcesPageModule',
  },
  {
    path: 'quillmark/emergency',
    title: 'Emergency Preparedness',
    module: 'modules:/Pages/quillmark/quillmark-emergency',
    shouldRefresh: true,
  },
  {
    path: 'quillmark/emergency/:part',
    title: 'Emergency Preparedness',
    module: 'modules:/Pages/quillmark/quillmark-emergency',
    export: 'PartPageModule',
  },
];
