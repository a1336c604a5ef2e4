/*
 * Shows a single achievement from the card's values and opens the overlay with all of them on
 * request. While there is none to show, a line of text takes its place and the button is absent.
 * The overlay receives the values that the card has already loaded, so opening it sends no request
 * from here.
 */
import { Component, computed } from '@angular/core';
import { dialogHost } from '../../../../../shared/overlay/modal-dialog';
import { isMobile767 } from '../../../../../shared/util/platform';
import { WidgetCard } from '../parts/widget-card';
import { WidgetBase } from '../widget-base';
import { AchievementBadge } from './achievement-badge';
import { CelebratoryOverlay, isNothing } from './celebratory-overlay';

/** The member's latest achievement. A tap shows all of them. */
@Component({
  selector: 'trophy-case',
  imports: [AchievementBadge, WidgetCard],
  template: `
    <widget-card [widget]="this">
      @if (latest(); as item) {
        <achievement-badge [item]="item" />
        <button class="qf-link" type="button" aria-haspopup="dialog" (click)="ViewAll()">View all achievements</button>
      } @else {
        <p class="qf-muted">Your achievements will appear here.</p>
      }
    </widget-card>
  `,
  styles: `
    button {
      margin-top: 12px;
    }
    p {
      margin: 0;
    }
  `,
})
export class TrophyCase extends WidgetBase<'#TROPHY_CASE'> {
  private readonly _dialog = dialogHost();
  protected readonly latest = computed(() => {
    // The defaults treat missing values and missing lists as empty ones.
    const { newEvents = [], nextEvents = [], oldEvents = [] } = this.values()?.events ?? {};
    // Past achievements only count if there is neither a new nor a next one; undefined if all
    // lists are empty.
    return newEvents[0] ?? nextEvents[0] ?? oldEvents[0];
  });

  protected async ViewAll(): Promise<void> {
    const achievements = this.values();
    if (!achievements || isNothing(achievements)) return;
    await this._dialog.Ask(CelebratoryOverlay, achievements, { fullscreen: isMobile767() });
  }
}
