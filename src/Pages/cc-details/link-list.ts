/*
 * Shows links as chips, with a button to unfold the rest. The values are filtered first and cut to
 * length second, so the limit counts only links that can be shown. If none are left, the whole box
 * disappears.
 */
import { Component, computed, input, signal } from '@angular/core';
import type { Link } from '../../../contract/profiles.ts';
import { addressKind } from '../../shared/core/address-kind';
import { TouchGestures } from '../../shared/directives/touch-gestures';
import { pageParts } from '../../shared/forms/page-parts';

const at_first = 4;

/** Links to similar cards. The first four are visible, the rest on demand. */
@Component({
  selector: 'link-list',
  imports: [pageParts, TouchGestures],
  template: `
    @if (links().length) {
      <nav class="qf-card" [attr.aria-label]="title()">
        <div class="qf-card-head">
          <h2>{{ title() }}</h2>
        </div>
        @for (link of shown(); track link.href) {
          <a class="qf-chip" zing-url [href]="link.href" [cleanHTML]="link.name"></a>
        }
        @if (links().length > shown().length || show_all()) {
          <button class="qf-link" type="button" [attr.aria-expanded]="show_all()" (click)="ControlShow()">
            {{ show_all() ? 'Hide More' : 'Show More' }}
          </button>
        }
      </nav>
    }
  `,
  styles: `
    :host:empty {
      display: none;
    }
    nav {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: 8px;
    }
    .qf-card-head {
      flex-basis: 100%;
      margin-bottom: 4px;
    }
    a {
      background: var(--qf-sunken);
      text-decoration: none;
    }
  `,
})
export class LinkList {
  readonly title = input.required<string>();
  readonly values = input.required<readonly Link[]>();

  protected readonly show_all = signal(false);
  /**
   * Drops addresses of any kind other than "page" before they are counted.
   */
  protected readonly links = computed(() => this.values().filter(({ href }) => addressKind(href) === 'page'));
  /**
   * An undefined end makes `slice` return the whole list. Of six links, four are visible at first
   * and the button appears. Once all six are, `show_all` alone keeps the button, so that the list
   * can be folded again.
   */
  protected readonly shown = computed(() => this.links().slice(0, this.show_all() ? undefined : at_first));

  protected ControlShow(): void {
    this.show_all.update((all) => !all);
  }
}
