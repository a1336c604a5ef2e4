import { Component, inject, input } from '@angular/core';
import { pageParts } from '../forms/page-parts';
import { CurrentPage } from '../page/current-page';

/** The title of a settings page. Its arrow leads to the page above, whichever page the member came from. */
@Component({
  selector: 'settings-head',
  imports: [pageParts],
  template: '<page-head with_back [title]="title()" [back_text]="to()" [leave]="Back" />',
})
export class SettingsHead {
  readonly title = input.required<string>();
  readonly to = input('All Settings');
  readonly address = input('/settings/main');
  /** Called instead of following the link, for pages that have several steps. */
  readonly leave = input<() => void>();

  private readonly _current = inject(CurrentPage);

  /**
   * If the member came from the page above, go back in the history. Otherwise the phone's back button would lead here
   * again.
   */
  protected readonly Back = (): void => {
    const leave = this.leave();
    if (leave) return leave();
    this._current.BackTo(this.address());
  };
}
