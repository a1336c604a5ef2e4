import { Component, computed, input, output, signal } from '@angular/core';
import type { UspsMonitoring } from '../../../contract/identity.ts';
import { API } from '../api/api';
import { change } from '../change/change';
import { AddressHtmlFormat } from '../data/formatters';
import { pageParts } from '../forms/page-parts';
import { Radio } from '../forms/toggles/radio';

/** Chooses the address that is monitored for redirected mail. */
@Component({
  selector: 'usps-address',
  imports: [pageParts, Radio],
  template: `
    <div class="choices" role="radiogroup" aria-label="Address">
      @for (address of addresses(); track $index) {
        <ng-radio
          name="usps_address"
          [label]="address"
          [value]="$index"
          [selected]="active_index()"
          (selectedChange)="UspsAddressChange($event)"
        />
      }
    </div>
    @if (problem()) {
      <p class="qf-message bad" role="alert">{{ problem() }}</p>
    }
    <button class="qf-button" type="button" [busy]="saving()" (click)="Save()">Save</button>
  `,
  styles: `
    :host {
      display: block;
    }
    .choices {
      display: grid;
      gap: 8px;
      margin: 16px 0 20px;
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

  private readonly _chosen = signal<number | null>(null);
  protected readonly active_index = computed(() => this._chosen() ?? this.usps().activeIndex);
  protected readonly addresses = computed(() => this.usps().addresses.map((address) => AddressHtmlFormat(address)));
  private readonly _change = change({
    send: (index: number, once) => API.fetch({ data: { action: 'save-usps-address', index }, silent: true, ...once }),
    says: () => ['the address', 'was saved'],
  });
  protected readonly saving = this._change.busy;
  protected readonly problem = this._change.problem;

  protected UspsAddressChange(index: number): void {
    this._chosen.set(index);
    this._change.clear();
  }

  protected async Save(): Promise<void> {
    const index = this.active_index();
    const { activeIndex, errorStatus } = this.usps();
    if (index === activeIndex && !errorStatus) return this.saved.emit(this.usps());
    const monitoring = await this._change.run(index);
    if (monitoring) this.saved.emit(monitoring);
  }
}
