import {
  afterNextRender,
  booleanAttribute,
  Component,
  computed,
  type ElementRef,
  input,
  viewChildren,
} from '@angular/core';
import { RouterLink } from '@angular/router';
import { appLocation } from '../../shared/core/navigate';
import { PageHead } from '../../shared/page/page-head';
import { hasSession } from '../../shared/session/user-session';
import { tabs } from './tabs';

/** The frame of the offers hub. What a tab says above its offers is marked `subheadline`. */
@Component({
  selector: 'marketplace-hub',
  imports: [PageHead, RouterLink],
  template: `
    <page-head [title]="title()" [with_back]="step()" />
    <div class="qf-above">
      @if (!step() && tabs().length > 1) {
        <nav class="qf-tabs" aria-label="Offers">
          @for (tab of tabs(); track tab.path) {
            <a
              #link
              class="vlm-tab"
              [class.active]="tab.path === active()"
              [attr.aria-current]="tab.path === active() ? 'page' : null"
              [routerLink]="'/' + tab.path"
              >{{ tab.label }}</a
            >
          }
        </nav>
      }
      <ng-content select="[subheadline]" />
    </div>
    <ng-content />
  `,
  styles: `
    nav {
      margin-bottom: 8px;
    }
    a {
      text-decoration: none;
    }
    @media (width >= 900px) {
      nav {
        width: max-content;
      }
    }
  `,
})
export class Marketplace {
  readonly title = input.required<string>();
  /** The page asks something on the way to offers: there is only a way back. */
  readonly step = input(false, { transform: booleanAttribute });
  /** The tab that it belongs to, where that has another address. */
  readonly tab = input('');

  private readonly _links = viewChildren<ElementRef<HTMLElement>>('link');

  constructor() {
    // The bar is longer than a phone is wide.
    afterNextRender(() => {
      const current = this._links().find(({ nativeElement }) => nativeElement.matches('.active'));
      current?.nativeElement.scrollIntoView({ block: 'nearest', inline: 'center' });
    });
  }

  protected readonly active = computed(() => this.tab() || appLocation().pathname.slice(1));
  /** Visitors have no offers of their own. */
  protected readonly tabs = computed(() => (hasSession() ? tabs.filter(({ label }) => label) : []));
}
