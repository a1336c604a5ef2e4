import {
  DestroyRef,
  Directive,
  effect,
  ElementRef,
  inject,
  Injector,
  input,
  inputBinding,
  output,
  outputBinding,
  untracked,
  ViewContainerRef,
} from '@angular/core';
import type { WidgetInsight, WidgetType } from '../../../../../contract/dashboard.ts';
import { afterPaint, whenQuiet } from '../../../../shared/util/when-quiet';
import { loadCard, loadedCard } from './registry';
import type { WidgetEvent } from './widget-base';
import { WidgetService } from './widget-service';

/** Resolves when the element is visible. Cards that aren't visible yet only load when nothing else is loading. */
const untilSeen = (element: Element): Promise<void> =>
  new Promise((resolve) => {
    const observer = new IntersectionObserver((entries) => {
      if (entries.some(({ isIntersecting }) => isIntersecting)) end();
    });
    const end = (): void => {
      observer.disconnect();
      resolve();
    };
    observer.observe(element);
    whenQuiet(async () => end());
  });

/** Renders the component for a kind of card as soon as its code has been loaded. */
@Directive({ selector: '[widgetHost]' })
export class WidgetHost {
  readonly widgetHost = input.required<WidgetInsight>();
  readonly dashboard = input.required<string>();
  readonly added = input(false);
  /** The card is rendered right away. The others wait until they are visible. */
  readonly at_once = input(true);
  readonly event = output<WidgetEvent>();

  private readonly _place = inject(ViewContainerRef);
  private readonly _mark = inject<ElementRef<Comment>>(ElementRef).nativeElement;
  private _gone = false;

  constructor() {
    inject(DestroyRef).onDestroy(() => (this._gone = true));
    const rendering = effect(() => {
      const { type } = this.widgetHost();
      const at_once = this.at_once() || this.added();
      rendering.destroy();
      untracked(() => void this._Render(type, at_once));
    });
  }

  private async _Render(type: WidgetType, at_once: boolean): Promise<void> {
    if (!at_once) await afterPaint();
    const box = this._mark.parentElement;
    if (!at_once && box) await untilSeen(box);
    // Without waiting, the card is painted together with the page.
    const component = loadedCard(type) ?? (await loadCard(type));
    if (!component || this._gone) return;
    this._place.createComponent(component, {
      // Each card has its own instance of the service.
      injector: Injector.create({ providers: [WidgetService], parent: this._place.injector }),
      bindings: [
        inputBinding('data', this.widgetHost),
        inputBinding('dashboard', this.dashboard),
        inputBinding('scroll-to', this.added),
        outputBinding<WidgetEvent>('event', (event) => this.event.emit(event)),
      ],
    });
  }
}
