import { Location } from '@angular/common';
import { Component, inject, input } from '@angular/core';
import arrow from '@phosphor-icons/core/regular/arrow-left.svg';
import { navigateTo } from '../core/navigate';
import { Icon } from '../display/icon';

/** The title of a settings page, with a named back link above it. */
@Component({
  selector: 'settings-head',
  imports: [Icon],
  template: `
    <header>
      <button class="qf-link" type="button" (click)="Back()"><qf-icon [src]="arrow" />{{ to() }}</button>
      <h1>{{ title() }}</h1>
    </header>
  `,
  styleUrl: 'settings-head.scss',
})
export class SettingsHead {
  readonly title = input.required<string>();
  readonly to = input('All Settings');
  readonly address = input('/settings/main');
  /** Called instead of following the link, for pages that have several steps. */
  readonly leave = input<() => void>();

  protected readonly arrow = arrow;
  private readonly _location = inject(Location);

  /**
   * If the member came from the page above, go back in the history. Otherwise the phone's back button would lead here
   * again.
   */
  protected Back(): void {
    const leave = this.leave();
    if (leave) return leave();
    const { navigation } = window;
    const before = navigation?.entries()[(navigation.currentEntry?.index ?? 0) - 1]?.url;
    if (before && new URL(before).pathname === this.address()) this._location.back();
    else navigateTo(this.address(), { method: 'replace' });
  }
}
