import { Component, computed, input } from '@angular/core';
import { Brand } from '../shared/display/brand';
import { pageParts } from '../shared/forms/page-parts';
import { AppFooter } from '../shared/page/app-footer';

/** Tells visitors whose site they are on, and how to join. */
@Component({
  selector: 'site-head',
  imports: [Brand, pageParts],
  template: `
    <header>
      <a routerLink="/homepage" aria-label="Quillfin homepage"><qf-brand /></a>
      @if (!is_joining()) {
        <nav aria-label="Account">
          <a class="qf-link" routerLink="/join/login" [queryParams]="back()">Log In</a>
          <a class="qf-link" routerLink="/join">Sign Up</a>
        </nav>
      }
    </header>
  `,
  styles: `
    header {
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: var(--qf-4);
      max-width: 1120px;
      min-height: 56px;
      margin: auto;
      padding: 0 20px;
    }
    header > a {
      color: inherit;
      text-decoration: none;
    }
    qf-brand {
      zoom: 0.75;
    }
    nav {
      display: flex;
      gap: var(--qf-5);
    }
  `,
})
export class SiteHead {
  /** The path of the page below. */
  readonly path = input('');
  /** The visitor is signing up already. */
  protected readonly is_joining = computed(() => this.path().startsWith('join/'));
  /** Members who were looking at the plans before they signed in go on there. */
  protected readonly back = computed(() =>
    /^(upgrade|premium)\b/.test(this.path()) ? { redirect_to: '/upgrade' } : null,
  );
}

export const SiteFoot = AppFooter;
