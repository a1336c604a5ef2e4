/*
 * Builds the sentence that promises a better score from the base class's points and standings, and
 * shows it above fixed advice.
 */
import { Component, computed } from '@angular/core';
import { AlertFrame } from '../alert-frame';
import { BrainAlert } from '../brain-alert';
import { GotIt } from './got-it';

/** Shows how the score improves over time if nothing else changes. */
@Component({
  selector: 'time-sim',
  imports: [AlertFrame, GotIt],
  template: `
    <alert-frame [card]="this">
      <p>{{ description() }}</p>
      <p>
        We ran numerous simulations, and the results show that you just need to pay your bills on time, avoid letting
        your monthly balances go up, keep your credit report clear of negative information and avoid new credit
        applications.
      </p>
      <p>
        Remember, improving your credit score is an important part of reaching Top Quillstride, as it can help you save
        money on everything from credit cards and loans to insurance premiums. Good luck!
      </p>
      <got-it actions [card]="this" />
    </alert-frame>
  `,
  styleUrl: 'alert.scss',
})
export class TimeSim extends BrainAlert {
  protected readonly description = computed(() => {
    const { timeframe } = this.content();
    const { now, then } = this.standings();
    // A timeframe of 1 reads "in the next month", without the number; 6 reads "in the next 6
    // months".
    const time = timeframe === 1 ? 'month' : `${timeframe} months`;
    const rise = `Great news! We believe that your credit score will improve by ${this.points()} in the next ${time} if you manage your finances responsibly.`;
    // standings holds band names, not scores, so a rise that stays within one band doesn't get the
    // sentence about an upgrade. Without a current score there is no band to start from, and it is
    // left out too.
    return !now || now === then ? rise : `${rise} This is an upgrade from ${now} credit to ${then} credit.`;
  });
}
