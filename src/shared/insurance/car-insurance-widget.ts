/*
 * Asks for a type of insurance, if there is a choice, and opens the matching quotes. Submitting
 * runs FindInsurers, which reports a missing type through error_msg and then calls the inherited
 * GetQuote, which navigates only while that message is empty.
 */
import { Component, computed, input, linkedSignal } from '@angular/core';
import { type InsuranceType, insuranceTypes } from '../../../contract/insurance.ts';
import { pageParts } from '../forms/page-parts';
import { AdPixelViewDirective } from '../pixels/ad-pixel-view';
import { CarInsuranceWidget } from './car-insurance-widget-base';

/** Leads to quotes from a page on another subject. */
@Component({
  selector: 'car-insurance-widget',
  imports: [AdPixelViewDirective, pageParts],
  template: `
    <form
      #ad="adPixel"
      ad-pixel
      novalidate
      [adview_extra]="{ adview_offer_type: 'Car_Insurance_Widget' }"
      (submit)="$event.preventDefault(); FindInsurers(ad)"
    >
      @if (typeList().length > 1) {
        <ng-dropdown
          usemap
          label="Type"
          placeholder="Please select"
          [items]="names()"
          [itemsMap]="typeList()"
          [value]="chosen()"
          [problem]="error_msg()"
          (valueChange)="SetType($event)"
        />
      }
      <button class="qf-button tonal" type="submit">Find Insurers</button>
    </form>
  `,
})
export class ngCarInsuranceWidget extends CarInsuranceWidget {
  /** The types to choose from. If there is only one, the choice is hidden. */
  readonly typeList = input.required<readonly InsuranceType[]>({ alias: 'type-list' });
  readonly type = input<InsuranceType>();

  protected readonly names = computed(() => this.typeList().map((type) => insuranceTypes[type]));
  /**
   * A given type wins. A list with one type selects it, because no dropdown is shown then;
   * otherwise the member must choose. The choice is kept until one of these inputs changes.
   */
  protected readonly chosen = linkedSignal<string | undefined>(
    () => this.type() ?? (this.typeList().length === 1 ? this.typeList()[0] : undefined),
  );

  protected SetType(type: string): void {
    this.chosen.set(type);
    // FindInsurers never clears the message itself, so without this GetQuote would stay blocked
    // after the first error.
    this.error_msg.set('');
  }

  protected FindInsurers(ad: AdPixelViewDirective): void {
    const type = this.chosen();
    if (!type) this.error_msg.set('please select a type');
    // Also called without a type; the message that was just set stops it.
    this.GetQuote({ type }, ad);
  }
}
