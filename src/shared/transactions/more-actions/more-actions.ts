import { Component, input, output } from '@angular/core';
import dots from '@phosphor-icons/core/regular/dots-three-vertical.svg';
import { Popup } from '../../directives/popup';
import { pageParts } from '../../forms/page-parts';
import type { MoreAction, MoreActionsData } from './entries';

/** A button with a menu of actions that don't fit into the page's bar. */
@Component({
  selector: 'more-actions',
  imports: [pageParts],
  template: `
    <button
      #button
      class="qf-icon-btn"
      type="button"
      aria-label="More actions"
      aria-haspopup="dialog"
      [attr.aria-expanded]="menu.opened()"
      (click)="Open(button)"
    >
      <qf-icon [src]="dots" />
    </button>
  `,
  styles: ':host { display: contents; }',
})
export class MoreActions {
  readonly data = input.required<MoreActionsData>();
  /** An action for the page itself. The menu opens other pages. */
  readonly chosen = output<MoreAction>();

  protected readonly dots = dots;
  protected readonly menu = new Popup();

  protected async Open(button: HTMLElement): Promise<void> {
    if (this.menu.opened()) return this.menu.Close();
    const { MoreActionsPopup } = await import('./more-actions-popup');
    const action = await this.menu.Open(button, MoreActionsPopup, { data: this.data(), label: 'More actions' });
    if (action) this.chosen.emit(action as MoreAction);
  }
}
