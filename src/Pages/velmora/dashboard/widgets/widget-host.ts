import {
  DestroyRef,
  Directive,
  effect,
  inject,
  Injector,
  input,
  inputBinding,
  output,
  outputBinding,
  ViewContainerRef,
} from '@angular/core';
import type { WidgetInsight } from '../../../../../contract/dashboard.ts';
import { afterPaint } from '../../../../shared/util/when-quiet';
import { registry } from './registry';
import type { WidgetEvent } from './widget-base';
import { WidgetService } from './widget-service';

/** Puts the element of a card's kind here as soon as its code is loaded. */
@Directive({ selector: '[widgetHost]' })
export class WidgetHost {
  readonly widgetHost = input.required<WidgetInsight>();
  readonly dashboard = input.required<string>();
  readonly added = input(false);
  /** The others wait until it shows. */
  readonly first = input(true);
  readonly event = output<WidgetEvent>();

  private readonly _place = inject(ViewContainerRef);
  private _gone = false;

  constructor() {
    inject(DestroyRef).onDestroy(() => (this._gone = true));
    const made = effect(async () => {
      const { type } = this.widgetHost();
      const is_first = this.first();
      made.destroy();
      if (!is_first) await afterPaint();
      const component = await registry[type]?.();
      if (!component || this._gone) return;
      this._place.createComponent(component, {
        // One service for each card.
        injector: Injector.create({ providers: [WidgetService], parent: this._place.injector }),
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
