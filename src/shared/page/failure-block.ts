/*
 * Shows an alert with a text, an optional reason and, unless `can_retry` is off, a button that
 * calls `DataRetry()` on the current page. The block keeps no state of its own: whether the button
 * is busy comes from the router, and whatever the parent projects follows the button.
 */
import { booleanAttribute, Component, computed, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import retry from '@phosphor-icons/core/regular/arrow-clockwise.svg';
import { Busy } from '../directives/busy';
import { Icon } from '../display/icon';
import { Plume } from '../display/plume';
import { CurrentPage } from './current-page';

/**
 * Also the default in `problemOf()`, so a new wording applies to both.
 */
export const noData = 'Oops, there was a problem retrieving data';

/** Replaces what couldn't be loaded. The content offers other steps than trying again. */
@Component({
  selector: 'failure-block',
  imports: [Busy, Icon, Plume],
  template: `
    <div class="qf-state" role="alert">
      <qf-plume kind="broken" />
      <h2>{{ text() }}</h2>
      @if (reason()) {
        <p>{{ reason() }}</p>
      }
      @if (can_retry()) {
        <button class="qf-button" type="button" [busy]="retrying()" (click)="current.DataRetry()">
          <qf-icon [src]="icon" />
          {{ retry() ?? 'Retry' }}
        </button>
      }
      <ng-content />
    </div>
  `,
  styles: `
    :host {
      display: grid;
      align-content: center;
      min-height: 64vh;
    }
  `,
})
export class FailureBlock {
  readonly text = input(noData);
  readonly reason = input('');
  /** False if the same request can only fail again. */
  readonly can_retry = input(true, { transform: booleanAttribute });

  /** The button's text. */
  readonly retry = input<string>();

  /**
   * The template reaches only members of the class, where `retry` is already the button's text.
   */
  protected readonly icon = retry;
  protected readonly current = inject(CurrentPage);
  private readonly _router = inject(Router);
  /**
   * True during any navigation, not just one that this button began.
   */
  protected readonly retrying = computed(() => this._router.currentNavigation() !== null);
}
