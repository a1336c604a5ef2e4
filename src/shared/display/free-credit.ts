/*
 * Shows a fixed card for as long as the signal `open` is true. Both buttons set it to false, and
 * the one for signing up then also navigates. Nothing stores that the card was closed, so a new
 * instance starts open again.
 */
import { Component, signal } from '@angular/core';
import close from '@phosphor-icons/core/regular/x.svg';
import { navigateTo } from '../core/navigate';
import { Icon } from './icon';

/**
 * Invites readers of an article to join for their free score. It is at the bottom of the screen, and doesn't cover the
 * text.
 */
@Component({
  selector: 'free-credit-score',
  imports: [Icon],
  template: `
    @if (open()) {
      <section class="qf-card qf-ink" aria-label="Free credit score">
        <p>See your credit score for free</p>
        <button class="qf-button blue-brds" type="button" (click)="Join()">Sign up</button>
        <button class="qf-icon-btn" type="button" aria-label="Close" (click)="open.set(false)">
          <qf-icon [src]="close" />
        </button>
      </section>
    }
  `,
  styles: `
    section {
      position: fixed;
      inset: auto 16px calc(16px + env(safe-area-inset-bottom));
      z-index: var(--qf-z-nav);
      display: flex;
      align-items: center;
      gap: 8px;
      max-width: 560px;
      margin: 0 auto;
      padding: 12px 8px 12px 20px;
      box-shadow: var(--qf-shadow-over);
    }
    p {
      flex: 1;
      margin: 0;
      font-weight: 580;
    }
  `,
})
export class FreeCredit {
  /**
   * Belongs to this instance only.
   */
  protected readonly open = signal(true);
  protected readonly close = close;

  /**
   * Closes the card first, so that it doesn't stay over the next page if this component outlives
   * the navigation.
   */
  protected Join(): void {
    this.open.set(false);
    navigateTo('/join/email');
  }
}

/**
 * A tuple, which a standalone component can put into its `imports` as it is.
 */
export const NgFreeCreditModule = [FreeCredit] as const;
