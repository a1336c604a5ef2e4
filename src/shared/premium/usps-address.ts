/*
 * Lists the member's addresses as radio buttons and saves the chosen one by its position. The
 * draft starts at the index that is active now and sends the selected one. The parent learns the
 * outcome through the saved event, as the input is not changed here.
 */
import { Component, computed, input, output } from '@angular/core';
import type { UspsMonitoring } from '../../../contract/identity.ts';
import { API } from '../api/api';
import { draft } from '../change/draft';
import { AddressHtmlFormat } from '../data/formatters';
import { pageParts } from '../forms/page-parts';
import { Radio } from '../forms/toggles/radio';

/** Chooses the address that is monitored for redirected mail. */
@Component({
  selector: 'usps-address',
  imports: [pageParts, Radio],
  template: `
    <form [formRoot]="choice.fields" (submit)="Save()">
      <div class="choices" role="radiogroup" aria-label="Address">
        @for (address of addresses(); track $index) {
          <ng-radio
            name="usps_address"
            [label]="address"
            [value]="$index"
            [selected]="choice().index"
            (selectedChange)="choice.patch({ index: $event })"
          />
        }
      </div>
      @if (choice.problem(); as text) {
        <p class="qf-message bad" role="alert">{{ text }}</p>
      }
      <button class="qf-button" [busy]="choice.busy()">Save</button>
    </form>
  `,
  styles: `
    :host {
      display: block;
    }
    .choices {
      display: grid;
      gap: 8px;
      margin: 16px 0 0;
      text-align: start;
    }
    button {
      width: 100%;
    }
  `,
})
export class UspsAddress {
  readonly usps = input.required<UspsMonitoring>();
  readonly saved = output<UspsMonitoring>();

  /**
   * Must keep the order and length of the source, because the position in this list is the index
   * that is sent. Sorting or filtering here would save a different address.
   */
  protected readonly addresses = computed(() => this.usps().addresses.map((address) => AddressHtmlFormat(address)));
  protected readonly choice = draft({
    start: () => ({ index: this.usps().activeIndex }),
    send: ({ index }, once) => API.fetch({ data: { action: 'save-usps-address', index }, silent: true, ...once }),
    says: () => ['the address', 'was saved'],
  });

  protected async Save(): Promise<void> {
    const { activeIndex, errorStatus } = this.usps();
    // An unchanged choice needs no request, but the parent still gets its event. If there is an
    // errorStatus, the same index is sent again.
    if (this.choice().index === activeIndex && !errorStatus) return this.saved.emit(this.usps());
    const monitoring = await this.choice.send();
    // Without a result nothing is emitted, so the parent doesn't take a failed attempt for a saved
    // one.
    if (monitoring) this.saved.emit(monitoring);
  }
}
