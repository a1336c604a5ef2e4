import { Component, computed, input } from '@angular/core';
import type { HoldingRecord } from '../../../../contract/holdings.ts';
import { holdingGroups } from './holding-groups';

/** The securities and the cash of an investment account. */
@Component({
  selector: 'trd-holdings',
  templateUrl: 'trd-holdings.html',
  styleUrl: 'trd-holdings.scss',
})
export class TrdHoldings {
  readonly holdings = input.required<HoldingRecord[]>();
  readonly account_id = input<string>();

  protected readonly holdingData = computed(() => holdingGroups(this.holdings(), this.account_id()));
}
