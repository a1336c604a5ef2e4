/*
 * Draws a filter as a chip, either as a button that switches it or as plain text that can't be
 * tapped. The button doesn't change its own look: it emits the opposite state, and the page
 * answers with a new `tagged` or takes the chip away.
 */
import { booleanAttribute, Component, input, output } from '@angular/core';
import remove from '@phosphor-icons/core/regular/x.svg';
import { CleanHTML } from '../../directives/clean-html';
import { Icon } from '../../display/icon';
import { ToolTipComponent } from '../../display/tool-tip';

/** An active filter as a short text. A tap removes it. If the page keeps it in the list, the next tap sets it again. */
@Component({
  selector: 'ng-tag',
  imports: [CleanHTML, Icon, ToolTipComponent],
  template: `
    @if (no_x()) {
      <span class="qf-chip" [class.on]="tagged()">
        <span [cleanHTML]="text()"></span>
        @if (no_x_tip()) {
          <tool-tip [popupcontent]="no_x_tip()" />
        }
      </span>
    } @else {
      <button class="qf-chip" type="button" [class.on]="tagged()" (click)="taggedChange.emit(!tagged())">
        @if (tagged()) {
          <span class="cdk-visually-hidden">Remove </span>
        }
        <span [cleanHTML]="text()"></span>
        @if (tagged()) {
          <qf-icon [src]="remove" />
        }
      </button>
    }
  `,
  styles: `
    :host {
      display: inline-block;
    }
    .qf-chip {
      max-width: 100%;
      font-family: inherit;
    }
    /* The icon has the color of the chip. */
    tool-tip {
      --qf-muted: currentcolor;
    }
    span {
      overflow: hidden;
      text-overflow: ellipsis;
    }
    qf-icon {
      width: 16px;
      height: 16px;
    }
  `,
  host: { '[hidden]': 'hidden()' },
})
export class Tag {
  readonly text = input<string | null>();
  /**
   * While true, the button shows the cross, and screen readers hear "Remove" before the text.
   * While false, both are gone, because a tap would then set the filter.
   */
  readonly tagged = input(false, { transform: booleanAttribute });
  /**
   * Replaces the button with a span, so `taggedChange` is never emitted. Only this view shows
   * `no_x_tip`.
   */
  readonly no_x = input(false, { alias: 'no-x', transform: booleanAttribute });
  /** Explains why the filter can't be removed. */
  readonly no_x_tip = input('', { alias: 'no-x-tip' });
  readonly hidden = input(false, { alias: 'ng-hidden', transform: booleanAttribute });
  /**
   * Carries the requested state, not the current one: a tap on a chip with `tagged` true emits
   * false.
   */
  readonly taggedChange = output<boolean>();

  protected readonly remove = remove;
}
