/*
 * Draws one achievement as a round badge beside its title and details. The parent passes the item,
 * and badgeOf derives the icon and figure from the item's code alone. The date decides the look:
 * with one, the badge gets its ink class and a caption shows the day; without one, the host gets
 * the class "next", which draws an outline.
 */
import { Component, computed, input } from '@angular/core';
import type { CelebratoryEvent } from '../../../../../../contract/achievements.ts';
import { pageParts } from '../../../../../shared/forms/page-parts';
import { DateToText } from '../../../../../shared/util/dates';
import { badgeOf } from './badge';

/** An achievement with its badge, which is pale until the member has reached it. */
@Component({
  selector: 'achievement-badge',
  imports: [pageParts],
  template: `
    <span class="badge" aria-hidden="true" [class.qf-ink]="item().date">
      <qf-icon [src]="badge().icon" />
      {{ badge().figure }}
    </span>
    <div>
      <h3 [cleanHTML]="item().displayName"></h3>
      <p>{{ item().details }}</p>
      @if (item().date) {
        <p class="qf-caption">{{ date() }}</p>
      }
    </div>
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: 16px;
    }
    .badge {
      flex: none;
      display: grid;
      place-content: center;
      justify-items: center;
      gap: 2px;
      width: 72px;
      height: 72px;
      border-radius: 50%;
      font: 640 0.75rem/1 var(--qf-font);
    }
    :host(.next) .badge {
      box-shadow: inset 0 0 0 2px var(--qf-track);
      color: var(--qf-muted);
    }
    h3 {
      margin: 0;
      font-size: 1rem;
      font-weight: 640;
    }
    p {
      margin: 2px 0 0;
      color: var(--qf-muted);
      font-size: 0.875rem;
    }
  `,
  host: { '[class.next]': '!item().date' },
})
export class AchievementBadge {
  readonly item = input.required<CelebratoryEvent>();
  /**
   * A code that no pattern matches still gives an icon, with an empty figure.
   */
  protected readonly badge = computed(() => badgeOf(this.item().celebratoryEventCode));
  /**
   * Computed lazily: the template reads it only if the item has a date, so DateToText isn't called
   * without one.
   */
  protected readonly date = computed(() => DateToText(this.item().date));
}
