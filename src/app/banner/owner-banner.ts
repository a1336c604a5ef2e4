import { Component, computed, inject } from '@angular/core';
import { Router } from '@angular/router';
import { navigateTo } from '../../shared/core/navigate';
import { pageParts } from '../../shared/forms/page-parts';
import { getSignOn } from '../../shared/session/user-session';

/** Is shown above every page of a shared account, so that nobody takes it for their own. */
@Component({
  selector: 'owner-banner',
  imports: [pageParts],
  template: `
    <section aria-label="Shared account">
      <div class="qf-banner">
        <p>This is {{ name() }}'s account.</p>
        <a class="qf-link" routerLink="/settings">Switch user</a>
      </div>
      @if (own_page(); as page) {
        <div class="qf-banner" role="status">
          <p>That page is only in your own account.</p>
          <button class="qf-link" type="button" (click)="OpenThere(page)">Open it there</button>
        </div>
      }
    </section>
  `,
  styleUrl: 'top-banner.scss',
  styles: `
    .qf-banner + .qf-banner {
      margin-top: 8px;
    }
  `,
})
export class OwnerBanner {
  protected readonly name = computed(() => getSignOn()?.viewedName);
  /** The page that the member wanted. Its address can't tell whether they typed it or followed a link of ours. */
  protected readonly own_page = computed(
    () => this._router.lastSuccessfulNavigation()?.extras.state?.['own_page'] as string | undefined,
  );
  private readonly _router = inject(Router);

  protected OpenThere(page: string): void {
    navigateTo(page, { own: true });
  }
}
