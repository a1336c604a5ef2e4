/*
 * Draws a bar with a back button and, on request, an action button, and reports taps to the parent
 * through two outputs. It neither navigates nor saves by itself: the parent reacts to the outputs
 * and passes the progress of the action back in as an input.
 */
import { booleanAttribute, Component, input, output } from '@angular/core';
import back from '@phosphor-icons/core/regular/arrow-left.svg';
import { Busy } from '../directives/busy';
import { Brand } from './brand';
import { Icon } from './icon';

/** The top bar of an overlay with several screens: "Back" on the left, and "Save" or another action on the right. */
@Component({
  selector: 'sub-navigation',
  imports: [Brand, Busy, Icon],
  template: `
    <button
      class="back"
      type="button"
      [attr.aria-label]="show_logo_instead_back() ? 'Quillfin: ' + back_title() : null"
      (click)="onBack.emit()"
    >
      @if (show_logo_instead_back()) {
        <qf-brand />
      } @else {
        <qf-icon [src]="back" />
        {{ back_title() }}
      }
    </button>
    @if (show_action_button()) {
      <button class="action" type="button" [busy]="action_progress()" (click)="action_progress() || onAction.emit()">
        {{ action_title() }}
      </button>
    }
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      justify-content: space-between;
      min-height: 56px;
      gap: 12px;
    }
    button {
      display: inline-flex;
      align-items: center;
      gap: 8px;
      min-height: 44px;
      padding: 0 12px;
      border: 0;
      border-radius: 14px;
      background: none;
      color: var(--qf-text);
      font: 620 1rem/1.25 var(--qf-font);
    }
    .back {
      margin-left: -10px;
    }
    .action {
      color: var(--qf-primary);
    }
  `,
})
export class SubNavigation {
  readonly show_action_button = input(false, { alias: 'show-action-button', transform: booleanAttribute });
  readonly action_title = input('Save', { alias: 'action-title' });
  /** The action is running. */
  readonly action_progress = input(false, { alias: 'action-progress', transform: booleanAttribute });
  /**
   * Still needed when the logo shows: the visible text is gone then, and this title becomes part
   * of the button's aria-label.
   */
  readonly back_title = input('Back', { alias: 'back-title' });
  readonly show_logo_instead_back = input(false, { alias: 'show-logo-instead-back', transform: booleanAttribute });

  readonly onBack = output();
  /**
   * The template checks `action_progress()` first, so a tap while the action runs emits nothing.
   * The back button has no such check.
   */
  readonly onAction = output();

  /**
   * A template can only reach members of its class, so the imported icon is repeated here.
   */
  protected readonly back = back;
}
