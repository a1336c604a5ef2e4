/*
 * Wraps WidgetAdd in an overlay with a heading and passes its data through. Before a card is
 * added, the caller's beforeAdd runs, and its promise goes to waitFor, so the request waits for
 * it. The value from afterAdd, a card or an error, closes the dialog.
 */
import { Component } from '@angular/core';
import type { Once } from '../../../../../shared/change/change';
import { OverlayContent } from '../../../../../shared/overlay/overlay-content';
import { type Added, WidgetAdd, type WidgetAddData } from './widget-add';

export interface WidgetAddOvData extends WidgetAddData {
  beforeAdd: (once: Once) => Promise<unknown>;
}

/** The cards to choose from, in an overlay. */
@Component({
  selector: 'widget-add-ov',
  imports: [WidgetAdd],
  template: `
    <header class="qf-head"><h1>Add a widget</h1></header>
    <div class="content">
      <widget-add
        [data]="data()"
        (beforeAdd)="$event.waitFor(data().beforeAdd($event.once))"
        (afterAdd)="closeDialog?.($event)"
      />
    </div>
  `,
  styles: `
    .content {
      padding: 8px 16px calc(24px + env(safe-area-inset-bottom));
    }
  `,
})
export class WidgetAddOv extends OverlayContent<WidgetAddOvData, Added> {}
