import { Component, computed } from '@angular/core';
import { getSignOn } from '../../session/user-session';
import { formatDay, today } from '../../util/dates';

/** Says on pages about spending that newer transactions are missing, because the plan doesn't include updates. */
@Component({
  selector: 'updates-paused',
  template: `
    @if (day(); as day) {
      <p class="qf-banner">
        The linked accounts were last updated on {{ day }}. Newer transactions arrive with Premium.
      </p>
    }
  `,
  styles: `
    p {
      margin: 0;
    }
  `,
  host: { '[hidden]': '!day()' },
})
export class UpdatesPaused {
  protected readonly day = computed(() => {
    const day = getSignOn()?.last_synced;
    return day ? formatDay(day, today()) : '';
  });
}
