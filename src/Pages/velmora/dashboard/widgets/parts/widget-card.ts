import { Component, computed, input } from '@angular/core';
import type { ShownWidget } from '../widget-base';
import { WidgetOptions } from '../options/widget-options';

/** The frame of a card: its header with the menu, and the states for loading and for errors. */
@Component({
  selector: 'widget-card',
  imports: [WidgetOptions],
  template: `
    <div class="qf-card-head">
      <div>
        <h2>{{ shown_title() }}</h2>
        <ng-content select="[subtitle]" />
      </div>
      <ng-content select="[head]" />
      @if (widget().widgetOptions(); as options) {
        <widget-options [widget]="widget()" [data]="options" />
      }
    </div>
    @if (widget().data_error()) {
      <div class="error" role="alert">
        <p>There was an error in trying to retrieve your data</p>
        <button class="qf-button blue-brds" type="button" (click)="widget()._GetData()">Retry</button>
      </div>
    } @else if (widget().values() === null) {
      <div aria-busy="true">
        @for (line of [1, 2]; track line) {
          <span class="qf-skeleton"></span>
        }
      </div>
    } @else {
      <div class="content" [class.again]="widget().data_loading()" [attr.aria-busy]="widget().data_loading()">
        <ng-content />
      </div>
    }
  `,
  styleUrl: 'widget-card.scss',
  host: { class: 'qf-card', role: 'region', '[attr.aria-label]': 'shown_title()' },
})
export class WidgetCard {
  readonly widget = input.required<ShownWidget>();
  /** Replaces the name from the card's settings. */
  readonly title = input<string>();

  /** A card that is limited to one account names it. */
  protected readonly shown_title = computed(() => {
    const { account } = this.widget().data();
    return [this.title() ?? this.widget().name(), ...(account ? [account] : [])].join(' - ');
  });
}
