import { booleanAttribute, Component, inject, input } from '@angular/core';
import back from '@phosphor-icons/core/regular/arrow-left.svg';
import { Icon } from '../display/icon';
import { CurrentPage } from './current-page';

/**
 * The page's title. Pages below a main one have a back button. The content, at most two icon buttons, is on the right.
 */
@Component({
  selector: 'page-head',
  imports: [Icon],
  template: `
    <header class="qf-head" [class.with-back]="with_back()">
      @if (with_back()) {
        <button class="qf-icon-btn" type="button" [attr.aria-label]="back_text()" (click)="Back()">
          <qf-icon [src]="back" />
        </button>
      }
      @if (title()) {
        <h1>{{ title() }}</h1>
      }
      <ng-content />
    </header>
  `,
})
export class PageHead {
  /** Empty for pages that have the heading in their text. */
  readonly title = input('');
  readonly with_back = input(false, { transform: booleanAttribute });
  /** Where the back button leads, whichever page the member came from. */
  readonly back_to = input('');
  /** What screen readers say for the arrow. */
  readonly back_text = input('Back');
  /** Called instead of leaving the page, for pages with several steps or their own way back. */
  readonly leave = input<() => void>();

  protected readonly back = back;
  private readonly _current = inject(CurrentPage);

  protected Back(): void {
    const leave = this.leave();
    if (leave) leave();
    else if (this.back_to()) this._current.BackTo(this.back_to());
    else this._current.Back();
  }
}
