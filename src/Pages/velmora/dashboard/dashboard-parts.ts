import { NgComponentOutlet } from '@angular/common';
import { TradelineSyncing } from '../../../shared/accounts/syncing/tradeline-syncing';
import { UpdatesPaused } from '../../../shared/accounts/syncing/updates-paused';
import { pageParts } from '../../../shared/forms/page-parts';
import { AdPixelViewDirective } from '../../../shared/pixels/ad-pixel-view';
import { WidgetGrid } from './widget-grid';
import { WidgetAdd } from './widgets/widget-add/widget-add';

/** The components that the templates of all dashboards need. `pageParts` says why they aren't in a page's own file. */
export const dashboardParts = [
  AdPixelViewDirective,
  NgComponentOutlet,
  pageParts,
  TradelineSyncing,
  UpdatesPaused,
  WidgetAdd,
  WidgetGrid,
];
