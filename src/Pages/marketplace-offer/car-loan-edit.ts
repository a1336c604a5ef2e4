/*
 * A dialog that collects year, mileage and value of a car and asks the service for the matching
 * rate. The draft holds the form, checks it and sends it; Submit then compares the returned rate
 * with the one the member was applying for and picks the closing view. The dialog closes with true
 * once details were saved, which tells the opener that its offers may be out of date.
 */
import { Component, signal } from '@angular/core';
import { carMileages, carValues, type LoanOffer } from '../../../contract/offers.ts';
import { API } from '../../shared/api/api';
import { draft } from '../../shared/change/draft';
import { GetOffers } from '../../shared/data/offers-data';
import { TouchGestures } from '../../shared/directives/touch-gestures';
import { pageParts } from '../../shared/forms/page-parts';
import { OverlayContent } from '../../shared/overlay/overlay-content';
import type { Application } from '../../shared/listing/loan-offer';

/**
 * Without application the dialog only corrects the details, and the view 'same' can't occur.
 */
export interface CarLoanEditData {
  /** The id of the loan in the credit report. */
  tradeId: string;
  /** What is known about the car: the labels of its year, mileage and value, or nothing yet. */
  vehicle: readonly string[];
  /** The offer that the member wants to apply for, if that is why we ask. */
  application?: { offer: LoanOffer } & Application;
}

/**
 * Cars of the next model year are sold before that year begins. Worked out once, when the module
 * loads.
 */
const newest = new Date().getFullYear() + 1;
/**
 * Newest first: if newest is 2026, the list runs from '2026' down to '1997'.
 */
const years = Array.from({ length: 30 }, (_, i) => String(newest - i));
/**
 * Finds the numeric code that belongs to a label, the reverse of the lookup that shows it. Object
 * keys are strings, hence the conversions. An unknown label gives NaN, so labels must come from
 * the same table as the dropdown's items.
 */
const codeOf = (bands: Record<number, string>, label: string): number =>
  Number(Object.keys(bands).find((code) => bands[Number(code)] === label));

/**
 * Asks for details of the car, because the rate depends on them: before the member applies, and to correct them. If no
 * lender has an offer for the car, the dialog just closes, and the page says so.
 */
@Component({
  selector: 'car-loan-edit',
  imports: [pageParts, TouchGestures],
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
          <form [formRoot]="car.fields" (submit)="Submit()">
            @for (field of fields; track field.name) {
              <ng-dropdown
                placeholder="Please select"
                [label]="field.label"
                [items]="field.items"
                [formField]="car.fields[field.name]"
              />
            }
            @if (car.problem(); as text) {
              <field-message role="alert" [text]="text" />
            }
            <div class="qf-dialog-actions">
              <button class="qf-button" [busy]="car.busy()">Continue</button>
            </div>
          </form>
        }
      }
    </div>
  `,
})
export class CarLoanEdit extends OverlayContent<CarLoanEditData, boolean> {
  /**
   * 'ask' has no case of its own in the template: the form is the default.
   */
  protected readonly view = signal<'ask' | 'same' | 'updated'>('ask');
  /**
   * The constant assertion keeps the names as literal types, which lets the template index
   * car.fields with them.
   */
  protected readonly fields = [
    { name: 'year', label: 'Year', items: years },
    { name: 'mileage', label: 'Mileage', items: Object.values(carMileages) },
    { name: 'value', label: 'Current value', items: Object.values(carValues) },
  ] as const;
  protected readonly car = draft({
    start: () => {
      // Labels are matched by position, so the list must be in the order year, mileage, value. An
      // empty list leaves all three dropdowns unselected.
      const [year = '', mileage = '', value = ''] = this.data().vehicle;
      return { year, mileage, value };
    },
    // Checks each field separately: with only the year chosen, mileage and value both get the
    // message.
    check: (car) =>
      Object.fromEntries(Object.entries(car).map(([name, value]) => [name, value ? '' : 'Please choose one.'])),
    send: async ({ year, mileage, value }, once): Promise<{ rateId: string; has_offers: boolean }> => {
      const vehicle = {
        vehicleYear: Number(year),
        vehicleMileage: codeOf(carMileages, mileage),
        vehicleValue: codeOf(carValues, value),
      };
      const { tradeId } = this.data();
      // The rate of the current offer goes along with the details, and the answer's rateId is
      // later compared with it.
      const data = { action: 'get-rate-id', rateId: this._RateId(), tradeLineLogicalId: tradeId } as const;
      const { rateId } = await API.fetch({ data: { ...data, ...vehicle }, ...once });
      // The offers are read only after the rate request has answered. The loan counts as having
      // offers if there is an entry under its id.
      return { rateId, has_offers: tradeId in (await GetOffers()).carLoansEd };
    },
    says: () => ['the details of your car', 'were saved'],
  });

  /**
   * If the rate that comes back equals the one applied for, the view is 'same' and the member can
   * go on to the lender. A different rate, or no application, gives 'updated'. Without an answer
   * the form stays open.
   */
  protected async Submit(): Promise<void> {
    const answer = await this.car.send();
    if (answer?.has_offers)
      this.view.set(this.data().application && answer.rateId === this._RateId() ? 'same' : 'updated');
    else if (answer) this.closeDialog?.(true);
  }

  /**
   * Used for the request and for the comparison afterwards, so both refer to the same offer.
   */
  private _RateId(): string {
    return this.data().application?.offer.rateId ?? '';
  }

  /** The link itself opens the lender's page. This only counts the tap. */
  protected Apply(): void {
    this.data().application?.applied();
    this.closeDialog?.(true);
  }
}
