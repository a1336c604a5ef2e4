import {
  type ComponentRef,
  Directive,
  effect,
  inject,
  input,
  inputBinding,
  output,
  outputBinding,
  ViewContainerRef,
} from '@angular/core';
import type { WidgetInsight } from '../../../../../contract/dashboard.ts';
import { registry } from './registry';
import type { WidgetBase, WidgetEvent } from './widget-base';

/** Puts the element of a card's kind here as soon as its code is loaded. */
@Directive({ selector: '[widgetHost]' })
export class WidgetHost {
  readonly widgetHost = input.required<WidgetInsight>();
  readonly dashboard = input.required<string>();
  readonly added = input(false);
  readonly event = output<WidgetEvent>();

  private readonly _place = inject(ViewContainerRef);
  private _created?: ComponentRef<WidgetBase>;

  constructor() {
    const made = effect(async () => {
      const { type } = this.widgetHost();
      made.destroy();
      const component = await registry[type]();
      if (this._created || this._place.injector === null) return;
      this._created = this._place.createComponent(component, {
        bindings: [
          inputBinding('data', this.widgetHost),
          inputBinding('dashboard', this.dashboard),
          inputBinding('scroll-to', this.added),
          outputBinding<WidgetEvent>('event', (event) => this.event.emit(event)),
        ],
      });
    });
  }
}
