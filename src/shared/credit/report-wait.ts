import { Component } from '@angular/core';
import { getSignOn } from '../session/user-session';
import { formatDay, today } from '../util/dates';

/**
 * Contains what leads members to their credit report. If the bureau knew too little about them, it says instead when to
 * ask again.
 */
@Component({
  selector: 'report-wait',
  template: `
    @if (from) {
      <p>
        TransUnion doesn't know enough about you yet for a credit report and a score. You can ask again from {{ from }}.
      </p>
    } @else {
      <ng-content />
    }
  `,
  styles: ':host { display: contents; }',
})
export class ReportWait {
  private readonly _day = getSignOn()?.report_from;
  protected readonly from = this._day && formatDay(this._day, today());
}
