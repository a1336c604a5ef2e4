/*
 * Turns a list of labeled addresses into rows that the router opens without loading the page
 * again. The addresses become URL trees before they reach `routerLink`, which would take a plain
 * string as a path and encode its question mark. Rows are tracked by address, so an address should
 * occur only once in a list.
 */
import { Component, computed, inject, input } from '@angular/core';
import { Router, RouterLink } from '@angular/router';
import next from '@phosphor-icons/core/regular/caret-right.svg';
import type { MenuRow } from '../core/menu';
import { Icon } from './icon';

/**
 * Leaves out the other fields of a menu row, so that callers can build links without them.
 */
export type MenuLink = Pick<MenuRow, 'label' | 'address' | 'icon' | 'note'>;

/** A card with links, and a title if there is one. */
@Component({
  selector: 'menu-rows',
  imports: [Icon, RouterLink],
  template: `
    <nav class="qf-card qf-rows" [attr.aria-label]="title() || 'Menu'">
      @if (title()) {
        <div class="qf-card-head">
          <h2>{{ title() }}</h2>
        </div>
      }
      @for (row of rows(); track row.address) {
        <a class="qf-row" [routerLink]="row.to">
          <qf-icon [src]="row.icon" />
          <span class="qf-name qf-row-main">
            {{ row.label }}
            @if (row.note) {
              <span class="note qf-support qf-muted">{{ row.note }}</span>
            }
          </span>
          <qf-icon class="next" [src]="next" />
        </a>
      }
    </nav>
  `,
  styles: `
    a {
      color: inherit;
      text-decoration: none;
    }
    qf-icon {
      margin: 0 8px;
      color: var(--qf-muted);
    }
    .note {
      display: block;
      font-weight: 400;
    }
    .next {
      width: 20px;
      height: 20px;
      margin: 0;
    }
  `,
})
export class MenuRows {
  /**
   * If empty, there is no heading, and screen readers hear "Menu" as the name.
   */
  readonly title = input('');
  readonly options = input.required<readonly MenuLink[]>();

  protected readonly next = next;
  private readonly _router = inject(Router);
  /** Parses the addresses, because they may contain a query. */
  protected readonly rows = computed(() =>
    this.options().map((row) => ({ ...row, to: this._router.parseUrl(row.address) })),
  );
}
