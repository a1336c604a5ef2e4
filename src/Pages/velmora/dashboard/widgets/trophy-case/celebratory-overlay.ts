/*
 * Shows achievements in a dialog, in up to three sections. The caller passes the data when it
 * opens the dialog; computed signals derive the heading and the sections from it, and the button
 * ends the dialog through closeDialog. Callers use isNothing beforehand, so that they don't open a
 * dialog without sections.
 */
import { Component, computed } from '@angular/core';
import type { Achievements } from '../../../../../../contract/achievements.ts';
import { OverlayContent } from '../../../../../shared/overlay/overlay-content';
import { AchievementBadge } from './achievement-badge';
import { possessive } from './badge';

export interface CelebratoryData extends Achievements {
  close_btn_txt?: string;
}

/**
 * Also true if events has no lists at all, since "every" holds for an empty array.
 */
export const isNothing = ({ events }: Achievements): boolean => Object.values(events).every((list) => !list.length);

/** The achievements that the member has reached, and the next ones. */
@Component({
  selector: 'celebratory-overlay',
  imports: [AchievementBadge],
  template: `
    <header class="qf-head">
      <h1>{{ userName() }} Achievements</h1>
    </header>
    <div class="qf-main narrow">
      @for (section of sections(); track section.title) {
        <section class="qf-card">
          <div class="qf-card-head">
            <h2>{{ section.title }}</h2>
          </div>
          @for (item of section.items; track item.celebratoryEventCode) {
            <achievement-badge [item]="item" />
          }
        </section>
      }
      <button class="qf-button tonal" type="button" (click)="Back()">{{ data().close_btn_txt ?? 'Back' }}</button>
    </div>
  `,
  styles: `
    achievement-badge + achievement-badge {
      margin-top: 16px;
    }
  `,
})
export class CelebratoryOverlay extends OverlayContent<CelebratoryData> {
  /**
   * The heading becomes "Ella's Achievements", or "Your Achievements" without a name.
   */
  protected readonly userName = computed(() => possessive(this.data().legalFirstName));
  /**
   * The order here is the order on the page. With 2 new, 0 next and 3 past events, the middle
   * section is dropped along with its heading.
   */
  protected readonly sections = computed(() => {
    const { newEvents, nextEvents, oldEvents } = this.data().events;
    return [
      { title: 'New Achievements', items: newEvents },
      { title: 'Next Achievement', items: nextEvents },
      { title: 'Past Achievements', items: oldEvents },
    ].filter(({ items }) => items.length);
  });

  protected Back(): void {
    // Passes no result. If closeDialog isn't set, the button does nothing.
    this.closeDialog?.();
  }
}
