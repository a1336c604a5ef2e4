import { Component } from '@angular/core';
import { RouterLink } from '@angular/router';

/** The links to the terms. Visitors of the website see them below every page. */
@Component({
  selector: 'app-footer',
  imports: [RouterLink],
  template: `
    <nav aria-label="Footer">
      <a class="qf-link" routerLink="/about">About</a>
      <a class="qf-link" routerLink="/settings/legal/privacy">Privacy Policy</a>
      <a class="qf-link" routerLink="/settings/legal/terms">Terms</a>
      <a class="qf-link" routerLink="/settings/legal/guidelines">Guidelines</a>
      <a class="qf-link" routerLink="/settings/private-info" fragment="privacy-choice">Your Privacy Choices</a>
      <a class="qf-link" routerLink="/settings/legal/ccpa">California Collection Notice</a>
      <a class="qf-link" routerLink="/settings/legal/cookie-policy">Cookie Policy</a>
      <a class="qf-link" routerLink="/settings/feedback">Feedback</a>
      <a class="qf-link" routerLink="/settings/legal/accessibility">Accessibility</a>
    </nav>
    <aside class="qf-caption qf-muted">© {{ copyrightYear }} Quillfin</aside>
  `,
  styles: `
    :host {
      display: grid;
      justify-items: center;
      gap: var(--qf-3);
      padding: 0 20px var(--qf-6);
    }
    nav {
      display: flex;
      flex-wrap: wrap;
      justify-content: center;
      gap: var(--qf-5) var(--qf-4);
      font-size: 0.875rem;
    }
  `,
})
export class AppFooter {
  /**
   * Read once when the footer is created, from the device's clock and in its time zone. At 23:30
   * UTC on December 31, a device two hours ahead already shows the next year. A footer that stays
   * open past midnight keeps the old year until it is created again.
   */
  protected readonly copyrightYear = new Date().getFullYear();
}
