/*
 * Builds the menu of a card from the options it offers and places it next to its button. Each
 * entry gets a label and, where there is one, the current value. Choosing an entry closes the menu
 * and hands the id to `OptionDialogs`, while moving the card is only emitted as an event of the
 * widget.
 */
import { Component, computed, type ElementRef, input, viewChild } from '@angular/core';
import dots from '@phosphor-icons/core/regular/dots-three.svg';
import { pageParts } from '../../../../../shared/forms/page-parts';
import { inOrder } from '../../../../../shared/util/objects';
import { isMobile767 } from '../../../../../shared/util/platform';
import type { ShownWidget } from '../widget-base';
import { OptionDialogs } from './option-dialogs';
import { periodName } from './periods';

/** In the order of the menu. */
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

/** The menu of a card. Its button is also the handle for dragging the card. */
@Component({
  selector: 'widget-options',
  imports: [OptionDialogs, pageParts],
  templateUrl: 'widget-options.html',
  styleUrl: 'widget-options.scss',
})
export class WidgetOptions {
  readonly widget = input.required<ShownWidget>();
  /** The options that this card offers. */
  readonly data = input.required<Record<string, string>>();

  protected readonly dots = dots;
  private readonly _list = viewChild.required<ElementRef<HTMLElement>>('list');
  private readonly _dialogs = viewChild.required(OptionDialogs);

  /**
   * Only the keys of `data` end up in the list. An id without a label is shown as the id itself,
   * and one without a current value gets an empty text.
   */
  protected readonly optionsList = computed(() => {
    const { widgetService } = this.widget();
    const invested = widgetService.widgetType === '#INVESTMENT_PERFORMANCE';
    const all = invested ? 'All Investment Accounts' : 'All Accounts';
    const values: Record<string, string> = {
      name: widgetService.widgetName(),
      size: widgetService.widgetSettings().width === 'LARGE' ? 'Large' : 'Normal',
      time: periodName(widgetService.GetTimePeriod()[0]),
      accounts: this.widget().data().account ?? all,
    };
    // With a single column, all cards have the same width.
    const offered = Object.keys(inOrder(this.data(), Object.keys(labels))).filter(
      (id) => id !== 'size' || !isMobile767(),
    );
    return offered.map((id) => ({ id, label: labels[id] ?? id, value: values[id] ?? '' }));
  });

  /** Opens the menu below its button, within the window. */
  protected ToggleOptions(event: Event): void {
    // `currentTarget` is the element that the handler is bound to, even if the click lands on an
    // icon inside it.
    const button = event.currentTarget as HTMLElement;
    const list = this._list().nativeElement;
    // `togglePopover` returns true if the menu is now open, so the focus moves to its first button
    // on opening but not on closing.
    if (list.togglePopover()) list.querySelector('button')?.focus();
    const at = button.getBoundingClientRect();
    // Measured after the toggle, because a hidden popover has no height. In a window 800 high,
    // with a menu of 300 and a button ending at 700, the top becomes 488 instead of 700, which
    // leaves 12 pixels below the menu.
    const top = Math.min(at.bottom, innerHeight - list.offsetHeight - 12);
    // The lower limit of 12 matters for a menu taller than the window: 900 in 800 would give -112
    // and cut off the first entries. `right` is the distance from the window's right edge, which
    // lines the menu up with the right side of the button.
    Object.assign(list.style, { top: `${Math.max(12, top)}px`, right: `${Math.max(12, innerWidth - at.right)}px` });
  }

  protected Choose(id: string): void {
    this._list().nativeElement.hidePopover();
    this._dialogs().Open(id);
  }

  protected Move(by: -1 | 1): void {
    this._list().nativeElement.hidePopover();
    // `by` is the direction, -1 or 1. Nothing is reordered here; that is up to the listener of the
    // event.
    this.widget().event.emit({ type: 'move', id: this.widget().data().id, by });
  }
}
