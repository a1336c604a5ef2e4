/*
 * Turns pairs of address and title into menu rows that share one icon, and shows nothing if there
 * are none.
 */
import { Component, computed, input } from '@angular/core';
import list from '@phosphor-icons/core/regular/list-magnifying-glass.svg';
import { MenuRows } from '../../shared/display/menu-rows';

/** Links to parts of this list. */
@Component({
  selector: 'ng-related-uris',
  imports: [MenuRows],
  template: `
    @if (links().length) {
      <menu-rows [title]="title()" [options]="links()" />
    }
  `,
})
export class ngRelatedUris {
  readonly title = input('');
  readonly data = input<readonly { uri: string; title: string }[]>([]);

  /**
   * Renames the fields for the menu: `uri` becomes `address` and `title` becomes `label`.
   */
  protected readonly links = computed(() =>
    this.data().map(({ uri, title }) => ({ address: uri, label: title, icon: list })),
  );
}
