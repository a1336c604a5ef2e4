import {
  afterNextRender,
  computed,
  DestroyRef,
  Directive,
  effect,
  ElementRef,
  inject,
  input,
  type OnInit,
  output,
  type Signal,
  signal,
  untracked,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { WidgetInsight, WidgetType, WidgetValues } from '../../../../../contract/dashboard.ts';
import { WidgetOptionsService } from './widget-options-service';
import { WidgetService, type WidgetUpdate } from './widget-service';
import { onFreePlan } from '../../../../shared/plans/plan-names';

export type WidgetEvent =
  | { type: 'navigate'; to: string }
  | { type: 'delete' | 'content-scroll' | 'dataset'; id: string }
  | { type: 'content' }
  /** The member wants to add a transaction. */
  | { type: 'add-transaction' }
  /** The member has changed transactions or holdings, or has confirmed alerts. Other cards show the same data. */
  | { type: 'accounts-changed' | 'alerts-changed' }
  /** Moves the card up or down, for people who don't drag. */
  | { type: 'move'; id: string; by: -1 | 1 };

/** What a card's frame and menu read from it, whatever its values are. */
export interface ShownWidget extends Pick<
  WidgetBase,
  '_GetData' | 'data_error' | 'data_loading' | 'event' | 'name' | 'widgetOptions' | 'widgetService'
> {
  readonly data: Signal<WidgetInsight>;
  readonly values: Signal<unknown>;
}

/** The base of every card. It loads the card's data and updates it when the settings change. */
@Directive()
export abstract class WidgetBase<T extends WidgetType = WidgetType> implements OnInit {
  readonly data = input.required<WidgetInsight<T>>();
  readonly dashboard = input.required<string>();
  /** The card was just added, so it scrolls itself into view. */
  readonly scroll_to = input(false, { alias: 'scroll-to' });
  readonly event = output<WidgetEvent>();

  readonly widgetService = inject(WidgetService);
  private readonly _options = inject(WidgetOptionsService);
  protected readonly _element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly values = signal<WidgetValues[T] | null>(null);
  readonly data_loading = signal(false);
  readonly data_error = signal(false);
  readonly name = this.widgetService.widgetName;
  /** null if this card has no menu. */
  readonly widgetOptions = computed(() => {
    const { available = {} } = this._options.GetWidgetOptions(this.data().id);
    return Object.keys(available).length ? available : null;
  });
  readonly global_basic_user = computed(onFreePlan);

  constructor() {
    const destroyed = takeUntilDestroyed<WidgetUpdate>(inject(DestroyRef));
    this.widgetService.updates.pipe(destroyed).subscribe((update) => this._OnUpdate(update));
    const { refreshed } = this._options;
    let loaded = untracked(refreshed);
    effect(() => {
      if (refreshed() === loaded) return;
      loaded = refreshed();
      untracked(() => void this._GetData());
    });
    effect(() => {
      const insight = this.data();
      untracked(() => this.widgetService.Adopt(insight) && void this._GetData());
    });
    // The values of the first cards come with the dashboard, also when it is renewed.
    const sent = computed(() => this.data().data);
    effect(() => {
      const data = sent();
      if (data) untracked(() => this._SetData({ data }));
    });
    afterNextRender(() => {
      if (this.values()) this.event.emit({ type: 'dataset', id: this.widgetService.widgetId });
      if (this.scroll_to()) this._element.scrollIntoView({ block: 'center', behavior: 'smooth' });
    });
  }

  ngOnInit(): void {
    const insight = this.data();
    this.widgetService.Init(insight);
    if (!insight.data) void this._GetData();
  }

  /** Loads the data. It is called again after a failure and when related data has changed. */
  async _GetData(): Promise<void> {
    this.data_loading.set(true);
    this.data_error.set(false);
    const answer = await this.widgetService.GetWidgetValues();
    this.data_loading.set(false);
    if ('error' in answer) this.data_error.set(true);
    else this._SetData(answer as { data: WidgetValues[T] });
    this.event.emit({ type: 'dataset', id: this.widgetService.widgetId });
  }

  protected _SetData({ data }: { data: WidgetValues[T] }): void {
    this.values.set(data);
  }

  protected _OnUpdate(update: WidgetUpdate): void {
    if (update.type === 'data') this._SetData(update.value as { data: WidgetValues[T] });
    if (update.type === 'delete') this.event.emit({ type: 'delete', id: update.value });
    if (update.type === 'short-time-saving' || update.type === 'accounts-radio-saving')
      this.data_loading.set(update.value);
  }

  protected _Open(to: string): void {
    this.event.emit({ type: 'navigate', to });
  }
}
