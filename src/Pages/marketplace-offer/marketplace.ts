import {
  afterNextRender,
  booleanAttribute,
  Component,
  computed,
  type ElementRef,
  input,
  viewChildren,
} from '@angular/core';
import { appLocation } from '../../shared/core/navigate';
import { pageParts } from '../../shared/forms/page-parts';
import { hasSession, isOnOwnAccount } from '../../shared/session/user-session';
import { tabs } from './tabs';

/** The frame of the offers hub. Content marked `subheadline` appears above a tab's offers. */
@Component({
  selector: 'marketplace-hub',
  imports: [pageParts],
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
  /** The page is a step on the way to offers: it has a back button instead of the tabs. */
  readonly step = input(false, { transform: booleanAttribute });
  /** The address of the tab that this page belongs to, if that differs from the page's own. */
  readonly tab = input('');

  private readonly _links = viewChildren<ElementRef<HTMLElement>>('link');

  constructor() {
    // Phones are too narrow for the whole bar, so the current tab is scrolled into view.
    afterNextRender(() => {
      const current = this._links().find(({ nativeElement }) => nativeElement.matches('.active'));
      current?.nativeElement.scrollIntoView({ block: 'nearest', inline: 'center' });
    });
  }

  protected readonly active = computed(() => this.tab() || appLocation().pathname.slice(1));
  /** Visitors have no personal offers, and so no tabs. */
  protected readonly tabs = computed(() =>
    hasSession() ? tabs.filter(({ own_account_only }) => !own_account_only || isOnOwnAccount()) : [],
  );
}
