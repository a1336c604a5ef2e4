/*
 * Offers a share button in two forms. The floating form needs both a narrow window, followed
 * through resize events, and a sticky element that has passed its threshold, reported by the
 * template through SocialFloating. Both are signals, so the template and the host class change
 * together. Either form calls the same Share method.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import share from '@phosphor-icons/core/regular/share-network.svg';
import { fromEvent, map, startWith } from 'rxjs';
import { baseUrl } from '../../shared/core/addresses';
import { pathOf } from '../../shared/core/navigate';
import { ngStickyOberserver } from '../../shared/directives/sticky';
import { pageParts } from '../../shared/forms/page-parts';
import { dialogHost } from '../../shared/overlay/modal-dialog';
import { shareLink } from '../../shared/share/share-link';
import { plainText } from '../../shared/util/sanitize';
import { isMobile767 } from '../../shared/util/platform';

/** Shares the article. On narrow screens it becomes a bar that stays in view and shows the article's title. */
@Component({
  selector: 'edu-share-box',
  imports: [ngStickyOberserver, pageParts],
  template: `
    <div class="line" [threshold]="1" (onThreshold)="SocialFloating($event ? 'sticky' : '')">
      @if (is_floating()) {
        <span class="title">{{ name() }}</span>
        <button class="qf-icon-btn" type="button" aria-label="Share" (click)="Share()">
          <qf-icon [src]="share" />
        </button>
      } @else {
        <button class="qf-chip" type="button" (click)="Share()"><qf-icon [src]="share" />Share</button>
      }
    </div>
  `,
  styleUrl: 'edu-share-box.scss',
  host: { '[class.floating]': 'is_floating()' },
})
export class EduShareBox {
  /** May contain markup. */
  readonly title = input.required<string>();

  protected readonly share = share;
  /**
   * The title is shown as text and handed to the share dialog, where tags would appear as
   * characters.
   */
  protected readonly name = computed(() => plainText(this.title()));
  protected readonly sticky_social = signal(false);
  /**
   * Whether the threshold was passed, whatever the window's width. A window that becomes narrow
   * later can thus float the bar at once.
   */
  private readonly _passed = signal(false);
  protected readonly is_floating = computed(() => this._passed() && this.sticky_social());

  private readonly _dialog = dialogHost();
  private readonly _router = inject(Router);

  constructor() {
    // Without startWith the width would stay unknown until the first resize. takeUntilDestroyed
    // has no argument here, so it must be called while the component is being constructed.
    fromEvent(window, 'resize')
      .pipe(startWith(null), map(isMobile767), takeUntilDestroyed())
      .subscribe((narrow) => this.sticky_social.set(narrow));
  }

  SocialFloating(state: string): void {
    this._passed.set(state === 'sticky');
  }

  protected async Share(): Promise<void> {
    // Read at the click, so the link follows the router's current address.
    const path = pathOf(this._router.url);
    await shareLink(this._dialog, { title: this.name(), link: baseUrl() + path });
  }
}
