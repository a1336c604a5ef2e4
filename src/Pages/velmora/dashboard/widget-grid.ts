import { Component, type ElementRef, input, output, viewChild } from '@angular/core';
import type { WidgetEntry } from './widget-entry';
import type { WidgetEvent } from './widgets/widget-base';
import { WidgetHost } from './widgets/widget-host';

/** The cards of a page. With one column they are a plain list until the grid takes over, so nothing moves. */
@Component({
  selector: 'widget-grid',
  imports: [WidgetHost],
  template: `
    <div #widgetGrid class="grid dsh-grid-load">
      @for (entry of widgets(); track entry.id) {
        <div class="dsh-card-box" [class.large]="entry.large" [attr.data-id]="entry.id">
          <ng-container
            [widgetHost]="entry.insight"
            [dashboard]="dashboard()"
            [added]="entry.id === added()"
            (event)="event.emit($event)"
          />
        </div>
      }
    </div>
  `,
  styleUrl: 'widget-grid.scss',
})
export class WidgetGrid {
  readonly widgets = input.required<readonly WidgetEntry[]>();
  readonly dashboard = input.required<string>();
  readonly added = input('');
  readonly event = output<WidgetEvent>();

  readonly element = viewChild.required<ElementRef<HTMLElement>>('widgetGrid');
}
