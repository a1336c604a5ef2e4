/*
 * Loads the menu rows once and shows those that apply outside the settings group.
 */
import { Component, computed, signal } from '@angular/core';
import { type MenuRow, menuRows } from '../../../shared/core/menu';
import { MenuRows } from '../../../shared/display/menu-rows';

/** The menu beside the page on wide screens. */
@Component({
  selector: 'left-side',
  imports: [MenuRows],
  template: `
    @if (options().length) {
      <menu-rows [options]="options()" />
    }
  `,
  styles: `
    :host {
      display: block;
      position: fixed;
      inset: 60px auto 20px 20px;
      width: 220px;
      overflow: auto;
    }
  `,
})
export class LeftSide {
  /**
   * Empty until the rows have loaded, so the template renders no menu before that.
   */
  private readonly _rows = signal<MenuRow[]>([]);
  /**
   * A row without a condition is always kept, unless it belongs to the settings.
   */
  protected readonly options = computed(() =>
    this._rows().filter(({ group, when }) => group !== 'settings' && (when?.() ?? true)),
  );

  constructor() {
    void menuRows().then((rows) => this._rows.set(rows));
  }
}
