/*
 * Sorts the links of a page into two menus. Both lists go through `rowsOf`, which drops addresses
 * that aren't pages of the app and gives the rest one icon for each list. The template checks the
 * length after this filter, so a list that loses all its links shows no heading either.
 */
import { Component, computed, input } from '@angular/core';
import buildings from '@phosphor-icons/core/regular/buildings.svg';
import pin from '@phosphor-icons/core/regular/map-pin.svg';
import type { CrossLinkData, LabeledLink } from '../../../contract/institutions.ts';
import { addressKind } from '../core/address-kind';
import { MenuRows } from './menu-rows';

/** Links to related pages. Pages that the app doesn't have are left out. */
@Component({
  selector: 'ng-cross-links',
  imports: [MenuRows],
  template: `
    @if (links().length) {
      <menu-rows [title]="fullTitle() || title() + ' by City'" [options]="links()" />
    }
    @if (others().length) {
      <menu-rows title="More Directories" [options]="others()" />
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--qf-5);
    }
  `,
})
export class ngCrossLinks {
  readonly title = input('');
  /** Replaces the heading that is otherwise built from the title. */
  readonly fullTitle = input('', { alias: 'full-title' });
  /**
   * The group `others` may be missing, which gives an empty list.
   */
  readonly data = input.required<CrossLinkData>();

  protected readonly links = computed(() => rowsOf(this.data().links, pin));
  protected readonly others = computed(() => rowsOf(this.data().others?.links, buildings));
}

/**
 * The default covers undefined, but not null.
 */
const rowsOf = (links: readonly LabeledLink[] = [], icon: string) =>
  links.filter(({ href }) => addressKind(href) === 'page').map(({ href, label }) => ({ address: href, label, icon }));
