/*
 * Fills the place of a page that has no transactions yet, with a button to begin and a carousel of
 * what the app can do. The button runs startBudget, which asks for a way to add transactions and
 * carries it out. Both this path and the syncing part above end in onReload, by which the page
 * around it learns that it should load again.
 */
import { Component, input, output, viewChild } from '@angular/core';
import { PageSyncing } from '../../accounts/syncing/page-syncing';
import { pageParts } from '../../forms/page-parts';
import { onFreePlan } from '../../plans/plan-names';
import { NGCarousel } from '../../display/carousel/ng-carousel';
import { dialogHost } from '../../overlay/modal-dialog';
import { AdPixelViewDirective } from '../../pixels/ad-pixel-view';
import { mayEdit } from '../../session/user-session';
import { slides } from './slides';

/** Replaces pages that need transactions, while there are none. */
@Component({
  selector: 'transactions-landing',
  imports: [AdPixelViewDirective, NGCarousel, pageParts, PageSyncing],
  template: `
    <page-syncing (refresh)="onReload.emit()" (syncing)="$event || onReload.emit()" />
    <section class="qf-card qf-state">
      <qf-plume kind="begin" />
      <h2>{{ title() }}</h2>
      @if (may_edit) {
        <button
          class="qf-button"
          type="button"
          aria-haspopup="dialog"
          ad-pixel
          ad-type="upgrade"
          adview-section="start-budget"
          [ad-disabled]="!is_user_basic"
          (click)="StartYourBudget()"
        >
          {{ button_text() }}
        </button>
      }
    </section>
    <section class="qf-card">
      <ng-carousel aria-label="What you can do" arrows dots [items-total]="slides.length">
        @for (slide of slides; track slide.title) {
          <div class="slide">
            <span class="qf-tile" aria-hidden="true"><qf-icon [src]="slide.icon" /></span>
            <div>
              <h3>{{ slide.title }}</h3>
              <p class="qf-muted">{{ slide.text }}</p>
            </div>
          </div>
        }
      </ng-carousel>
    </section>
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--qf-5);
    }
    .slide {
      display: flex;
      gap: var(--qf-4);
      padding-right: var(--qf-4);
    }
    h3,
    p {
      margin: 0;
    }
    h3 {
      font-size: 1.0625rem;
      line-height: 1.3;
    }
    p {
      margin-top: var(--qf-1);
    }
  `,
})
export class TransactionsLanding {
  readonly title = input('Do more with your money with better budgeting ');
  readonly button_text = input('Start Your Budget', { alias: 'button-text' });
  /** There are transactions or accounts now, so the page has to load its data again. */
  readonly onReload = output();

  /**
   * Without this right the button isn't rendered, and only the title and the slides remain.
   */
  protected readonly may_edit = mayEdit();
  protected readonly slides = slides;
  /**
   * Switches the ad measuring of the button on, and decides whether its view id is passed along.
   */
  protected readonly is_user_basic = onFreePlan();
  private readonly _dialog = dialogHost();
  /**
   * Sits on the button, so it exists only if may_edit is true. Reading it without the button would
   * throw, which is why only the button's own handler does so.
   */
  private readonly _ad = viewChild.required(AdPixelViewDirective);

  protected async StartYourBudget(): Promise<void> {
    // Loaded on the first click, so the dialogs and linking code don't delay the page.
    const { startBudget } = await import('./start-budget');
    const view_id = this.is_user_basic ? this._ad().viewId : undefined;
    // The current path is where an upgrade returns to. False means nothing was added, for example
    // after a cancelled dialog, so there is nothing to reload.
    if (!(await startBudget(this._dialog, location.pathname, view_id))) return;
    this.onReload.emit();
  }
}
