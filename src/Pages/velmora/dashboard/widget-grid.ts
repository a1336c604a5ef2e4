/*
 * Draws one box per entry and passes the events of the cards on to the page. A box keeps the
 * minimum height from the registry until its card sends 'dataset'; then its id joins `ready` and
 * the content alone sets the height. Boxes are tracked by id, so reordering the entries moves
 * existing elements instead of creating new ones.
 */
import { Component, type ElementRef, input, output, signal, viewChild } from '@angular/core';
import type { WidgetEntry } from './widget-entry';
import { cardOf, comesWithPage } from './widgets/registry';
import type { WidgetEvent } from './widgets/widget-base';
import { WidgetHost } from './widgets/widget-host';

/**
 * The cards of a page. With a single column, they are a plain list until the grid takes over, so that nothing moves.
 */
@Component({
  selector: 'widget-grid',
  imports: [WidgetHost],
  template: `
    <div #widgetGrid class="grid dsh-grid-load">
      @for (entry of widgets(); track entry.id) {
        <div
          class="dsh-card-box"
          [class.large]="entry.large"
          [style.min-height.px]="ready().has(entry.id) ? null : cardOf(entry.insight.type)?.height"
          [attr.data-id]="entry.id"
        >
          <ng-container
            [widgetHost]="entry.insight"
            [dashboard]="dashboard()"
            [added]="entry.id === added()"
            [at_once]="comesWithPage(entry.insight, $index)"
            (event)="OnEvent($event)"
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

  protected readonly cardOf = cardOf;
  protected readonly comesWithPage = comesWithPage;
  /** The ids of cards whose data has arrived. */
  protected readonly ready = signal<ReadonlySet<string>>(new Set());

  /**
   * The page hands this element to the grid layout, which finds the cards by the class
   * dsh-card-box and their data-id.
   */
  readonly element = viewChild.required<ElementRef<HTMLElement>>('widgetGrid');

  protected OnEvent(event: WidgetEvent): void {
    // A signal compares by reference, so adding to the existing set would not update the template;
    // hence the copy.
    if (event.type === 'dataset') this.ready.update((ids) => new Set(ids).add(event.id));
    this.event.emit(event);
  }
}
