/*
 * Shows where a home's valuation comes from and its date, with the terms of use in a tooltip.
 */
import { Component, computed, input } from '@angular/core';
import { settings } from '../core/settings';
import { pageParts } from '../forms/page-parts';
import { DateToText } from '../util/dates';

/**
 * Put together once, when the module loads, so the year stays the same until the app is loaded
 * again. It contains markup, not plain text.
 */
const notice = `This value is provided via the Zestimate API as is.<br /><br />© Zillow, Inc., 2006 to
  ${new Date().getFullYear()}. Use is subject to the <a href="${settings.valuationTerms}">Terms of Use</a>.`;

/** Names the source of the home valuation. */
@Component({
  selector: 'home-valuation',
  imports: [pageParts],
  template: `
    Zestimate® home valuation from Zillow on {{ reportdatewithyear() }}
    <tool-tip [popupcontent]="notice" />
  `,
  styles: `
    :host {
      display: block;
    }
    tool-tip {
      margin-left: 4px;
    }
  `,
  host: { class: 'qf-support qf-muted' },
})
export class HomeValuation {
  readonly report_date = input.required<string | number>({ alias: 'report-date' });

  protected readonly notice = notice;
  /**
   * Follows the input, so a newer valuation changes the date shown.
   */
  protected readonly reportdatewithyear = computed(() => DateToText(this.report_date()));
}
