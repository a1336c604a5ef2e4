/*
 * Sends the reader's spending to the API and keeps the answer, a pending flag and an error message
 * in signals for the template.
 */
import { Component, computed, signal } from '@angular/core';
import type { HotelPrograms } from '../../../contract/education.ts';
import { API, HttpFailure } from '../../shared/api/api';
import { accepted } from '../../shared/data/data-module';
import { pageParts } from '../../shared/forms/page-parts';

/** Finds the two hotel programs that return the most for the reader's spending. */
@Component({
  selector: 'hotel-calculator',
  imports: [pageParts],
  templateUrl: 'hotel-calculator.html',
  styleUrl: 'hotel-calculator.scss',
})
export class HotelCalculator {
  /**
   * Is null while the field is empty, which Calculate sends as 0.
   */
  protected readonly field_value = signal<number | null>(2_000);
  protected readonly input_updating = signal(false);
  protected readonly api_message = signal('');
  protected readonly programs = signal<HotelPrograms | null>(null);
  protected readonly live_status = computed(() => {
    const programs = this.programs();
    return programs ? `Best program: ${programs.best_program}. Runner up: ${programs.runn_program}.` : '';
  });

  protected async Calculate(): Promise<void> {
    // Nothing is awaited between this check and the next line, so two quick taps can't start two
    // requests.
    if (this.input_updating()) return;
    this.input_updating.set(true);
    this.api_message.set('');
    try {
      const data = { spending: this.field_value() ?? 0 };
      const options = { needs_session: false, events: false, retry: 1 };
      // Set only on success, so an earlier result survives a failed request.
      this.programs.set(
        accepted(await API.fetchV3({ method: 'GET', action: 'education/hotel-programs', data, ...options })),
      );
    } catch (failure) {
      // Only failures of the request become a message. Anything else is passed on, after the flag
      // is reset below.
      if (!(failure instanceof HttpFailure)) throw failure;
      this.api_message.set(failure.message);
    } finally {
      this.input_updating.set(false);
    }
  }
}
