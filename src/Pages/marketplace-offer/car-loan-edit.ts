import { Component, computed, linkedSignal, signal } from '@angular/core';
import type { Calls } from '../../../contract/calls.ts';
import { carMileages, carValues, type LoanOffer } from '../../../contract/offers.ts';
import { API } from '../../shared/api/api';
import { change } from '../../shared/change/change';
import { Busy } from '../../shared/directives/busy';
import { TouchGestures } from '../../shared/directives/touch-gestures';
import { OverlayContent } from '../../shared/overlay/overlay-content';
import { ChoiceField } from './choice-field';
import type { Application } from '../../shared/listing/loan-offer';

export interface CarLoanEditData {
  /** The id of the loan in the credit report. */
  tradeId: string;
  /** What is known about the car: the labels of its year, mileage and value, or nothing yet. */
  vehicle: readonly string[];
  /** The offer that the member wants to apply for, if that is why we ask. */
  application?: { offer: LoanOffer } & Application;
}

const newest = new Date().getFullYear() + 1;
const years = Array.from({ length: 30 }, (_, i) => String(newest - i));
const codeOf = (bands: Record<number, string>, label: string): number =>
  Number(Object.keys(bands).find((code) => bands[Number(code)] === label));

/**
 * Asks for details of the car, because the rate depends on them: before the member applies, and to correct them. Returns
 * true if the offers have changed.
 */
@Component({
  selector: 'car-loan-edit',
  imports: [Busy, ChoiceField, TouchGestures],
  template: `
    <div class="qf-dialog">
      @switch (view()) {
        @case ('updated') {
          <h2 tabindex="-1">Thanks for the information! We updated your offers</h2>
          <div class="qf-dialog-actions">
            <button class="qf-button" type="button" (click)="closeDialog?.(true)">View Offers</button>
          </div>
        }
        @case ('same') {
          @if (data().application; as application) {
            <h2 tabindex="-1">Thanks for the information! Your offer of {{ application.offer.displayApr }}% holds</h2>
            <div class="qf-dialog-actions">
              <a class="qf-button" zing-url target="_blank" [href]="application.apply_url" (click)="Apply()"
                >Continue to {{ application.offer.originator.lender }}</a
              >
            </div>
          }
        }
        @default {
          <h2>Tell us about your car</h2>
          <p class="qf-muted">
            @if (data().application; as application) {
              Then we can say whether {{ application.offer.originator.lender }} has this rate for it.
            } @else {
              Lenders’ rates depend on it.
            }
          </p>
          <form novalidate (submit)="$event.preventDefault(); Submit()">
            @for (field of fields; track field.name) {
              <choice-field
                [label]="field.label"
                [items]="field.items"
                [value]="car()[field.name]"
                [problem]="checked() && !car()[field.name] ? 'Please choose one.' : ''"
                (valueChange)="Set(field.name, $event)"
              />
            }
            @if (details.problem(); as text) {
              <p class="qf-message bad" role="alert">{{ text }}</p>
            }
            <div class="qf-dialog-actions">
              <button class="qf-button" [busy]="details.busy()">Continue</button>
            </div>
          </form>
        }
      }
    </div>
  `,
  styles: `
    form {
      display: grid;
      gap: var(--qf-5);
    }
  `,
})
export class CarLoanEdit extends OverlayContent<CarLoanEditData, boolean> {
  protected readonly view = signal<'ask' | 'same' | 'updated'>('ask');
  protected readonly car = linkedSignal(() => {
    const [year = '', mileage = '', value = ''] = this.data().vehicle;
    return { year, mileage, value };
  });
  protected readonly fields = [
    { name: 'year', label: 'Year', items: years },
    { name: 'mileage', label: 'Mileage', items: Object.values(carMileages) },
    { name: 'value', label: 'Current value', items: Object.values(carValues) },
  ] as const;
  protected readonly checked = signal(false);
  protected readonly details = change({
    send: (data: Calls['get-rate-id']['data'], once) =>
      API.fetch({ data: { action: 'get-rate-id', ...data }, ...once }),
    says: () => ['the details of your car', 'were saved'],
  });
  private readonly _complete = computed(() => Object.values(this.car()).every(Boolean));

  protected Set(name: keyof ReturnType<typeof this.car>, value: string): void {
    this.car.update((car) => ({ ...car, [name]: value }));
  }

  protected async Submit(): Promise<void> {
    this.checked.set(true);
    if (!this._complete()) return;
    const { tradeId: tradeLineLogicalId, application } = this.data();
    const { year, mileage, value } = this.car();
    const rateId = application?.offer.rateId ?? '';
    const vehicle = {
      vehicleYear: Number(year),
      vehicleMileage: codeOf(carMileages, mileage),
      vehicleValue: codeOf(carValues, value),
    };
    const answer = await this.details.run({ rateId, tradeLineLogicalId, ...vehicle });
    if (answer) this.view.set(application && answer.rateId === rateId ? 'same' : 'updated');
  }

  /** The link itself opens the lender's page. This only counts the tap. */
  protected Apply(): void {
    this.data().application?.applied();
    this.closeDialog?.(true);
  }
}
