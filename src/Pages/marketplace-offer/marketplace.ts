import { Component, input } from '@angular/core';
import { RouterLink, RouterLinkActive } from '@angular/router';
import { PageHead } from '../../shared/page/page-head';
import { tabs } from './tabs';

/** The frame of the offers hub. What a tab says above its offers is marked `subheadline`. */
@Component({
  selector: 'marketplace-hub',
  imports: [PageHead, RouterLink, RouterLinkActive],
  template: `
    <page-head [title]="title()" />
    @if (tabs.length > 1) {
      <nav class="qf-tabs" aria-label="Offers">
        @for (tab of tabs; track tab.path) {
          <a class="vlm-tab" routerLinkActive="active" ariaCurrentWhenActive="page" [routerLink]="'/' + tab.path">{{
            tab.label
          }}</a>
        }
      </nav>
    }
    <ng-content select="[subheadline]" />
    <ng-content />
  `,
  styles: `
    nav {
      margin-bottom: 8px;
    }
    a {
      text-decoration: none;
    }
  `,
})
export class Marketplace {
  readonly title = input.required<string>();
  protected readonly tabs = tabs.filter(({ label }) => label);
}
