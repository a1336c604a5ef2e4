import { Component, computed } from '@angular/core';
import down from '@phosphor-icons/core/regular/caret-down.svg';
import { Icon } from '../../../shared/display/icon';
import { OverlayContent } from '../../../shared/overlay/overlay-content';
import { type ReportType, ReportTypes } from './_reports_utils';

/** The report on screen first; the others keep their order. */
export function switcherOrder(types: readonly ReportType[], active_page = ''): ReportType[] {
  const active = active_page.toLowerCase();
  const matches = ({ url }: ReportType): boolean => active !== '' && (url.includes(active) || active.includes(url));
  const shown = types.filter(({ visibleInReportsPage }) => visibleInReportsPage);
  return [...shown.filter(matches), ...shown.filter((type) => !matches(type))];
}

/** Leads to another report. The result is its slug. */
@Component({
  selector: 'report-page-list-popup',
  imports: [Icon],
  template: `
    @for (type of report_types(); track type.url) {
      @let current = type.url === data().active_page;
      <button type="button" [attr.aria-current]="current ? 'page' : null" (click)="closeDialog?.(type.url)">
        {{ type.title }}
        @if (current) {
          <qf-icon [src]="down" />
        }
      </button>
    }
  `,
  styles: `
    :host {
      display: grid;
      width: 240px;
    }
    button {
      display: flex;
      align-items: center;
      justify-content: space-between;
      min-height: var(--qf-touch);
      padding: 8px 16px;
      border: 0;
      background: none;
      color: inherit;
      font: inherit;
      text-align: left;
    }
    [aria-current] {
      color: var(--qf-primary);
      font-weight: 640;
    }
    qf-icon {
      width: 18px;
      height: 18px;
    }
  `,
})
export class ReportPageListPopup extends OverlayContent<{ active_page?: string }, string> {
  protected readonly down = down;
  protected readonly report_types = computed(() => switcherOrder(ReportTypes, this.data().active_page));
}
