import { Component, computed, type ElementRef, input, viewChild } from '@angular/core';
import dots from '@phosphor-icons/core/regular/dots-three.svg';
import { Icon } from '../../../../../shared/display/icon';
import type { WidgetBase } from '../widget-base';
import { OptionDialogs } from './option-dialogs';

const labels: Record<string, string> = {
  name: 'Rename',
  size: 'Size',
  time: 'Time period',
  goal: 'Goal',
  graph: 'Graph display',
  accounts: 'Accounts',
  accountTypes: 'Account types',
  category: 'Spending category',
  hide: 'Remove',
};

/** The menu in the head of a card. Pressed and moved, its button drags the card. */
@Component({
  selector: 'widget-options',
  imports: [Icon, OptionDialogs],
  templateUrl: 'widget-options.html',
  styleUrl: 'widget-options.scss',
})
export class WidgetOptions {
  readonly widget = input.required<WidgetBase>();
  /** What this card offers. */
  readonly data = input.required<Record<string, string>>();

  protected readonly dots = dots;
  private readonly _list = viewChild.required<ElementRef<HTMLElement>>('list');
  private readonly _dialogs = viewChild.required(OptionDialogs);

  protected readonly optionsList = computed(() => {
    const { widgetService } = this.widget();
    const values: Record<string, string> = {
      name: widgetService.widgetName(),
      size: widgetService.widgetSettings().width === 'LARGE' ? 'Large' : 'Normal',
    };
    return Object.keys(this.data()).map((id) => ({ id, label: labels[id] ?? id, value: values[id] ?? '' }));
  });

  /** Below its button, and inside the window. */
  protected ToggleOptions(event: Event): void {
    const button = event.currentTarget as HTMLElement;
    const list = this._list().nativeElement;
    list.togglePopover();
    const at = button.getBoundingClientRect();
    const top = Math.min(at.bottom, innerHeight - list.offsetHeight - 12);
    Object.assign(list.style, { top: `${Math.max(12, top)}px`, right: `${Math.max(12, innerWidth - at.right)}px` });
  }

  protected Choose(id: string): void {
    this._list().nativeElement.hidePopover();
    this._dialogs().Open(id);
  }

  protected Move(by: -1 | 1): void {
    this._list().nativeElement.hidePopover();
    this.widget().event.emit({ type: 'move', id: this.widget().data().id, by });
  }
}
