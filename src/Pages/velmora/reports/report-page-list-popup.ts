import { Component, computed } from '@angular/core';
import { OverlayContent } from '../../../shared/overlay/overlay-content';
import { PopupList } from '../../../shared/overlay/popup-list';
import { type ReportType, ReportTypes } from './_reports_utils';

/** The reports with the current one first. Otherwise, the order stays the same. */
export function switcherOrder(types: readonly ReportType[], active_page = ''): ReportType[] {
  const shown = types.filter(({ visibleInReportsPage }) => visibleInReportsPage);
  return [...shown.filter(({ url }) => url === active_page), ...shown.filter(({ url }) => url !== active_page)];
}

/** Lets the member choose another report. Returns its slug. */
@Component({
  selector: 'report-page-list-popup',
  imports: [PopupList],
  template: `<popup-list [entries]="entries()" [active]="data().active_page" (choose)="closeDialog?.($event)" />`,
})
export class ReportPageListPopup extends OverlayContent<{ active_page?: string }, string> {
  protected readonly entries = computed(() =>
    switcherOrder(ReportTypes, this.data().active_page).map(({ url, title }) => ({ value: url, name: title })),
  );
}
