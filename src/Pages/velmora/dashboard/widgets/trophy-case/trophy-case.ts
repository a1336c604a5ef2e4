import { Component, computed, viewChild } from '@angular/core';
import { ngModalDialog } from '../../../../../shared/overlay/modal-dialog';
import { WidgetCard } from '../parts/widget-card';
import { WidgetBase } from '../widget-base';
import { AchievementBadge } from './achievement-badge';
import { CelebratoryOverlay, isNothing } from './celebratory-overlay';

/** The member's latest achievement. A tap shows all of them. */
@Component({
  selector: 'trophy-case',
  imports: [AchievementBadge, ngModalDialog, WidgetCard],
  template: `
    <widget-card [widget]="this">
      @if (latest(); as item) {
        <achievement-badge [item]="item" />
        <button class="qf-link" type="button" aria-haspopup="dialog" (click)="ViewAll()">View all achievements</button>
      } @else {
        <p class="qf-muted">Your achievements will appear here.</p>
      }
    </widget-card>
    <modal-dialog mobile-full />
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
  private readonly _dialog = viewChild.required(ngModalDialog);
  protected readonly latest = computed(() => {
    const { newEvents = [], nextEvents = [], oldEvents = [] } = this.values()?.events ?? {};
    return newEvents[0] ?? nextEvents[0] ?? oldEvents[0];
  });

  protected async ViewAll(): Promise<void> {
    const achievements = this.values();
    if (!achievements || isNothing(achievements)) return;
    await this._dialog().Ask(CelebratoryOverlay, achievements);
  }
}
