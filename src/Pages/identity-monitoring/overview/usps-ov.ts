import { Component, computed, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import type { UspsMonitoring } from '../../../../contract/identity.ts';
import { API, HttpFailure } from '../../../shared/api/api';
import { AddressHtmlFormat } from '../../../shared/data/formatters';
import { accepted } from '../../../shared/data/data-module';
import { Radio } from '../../../shared/forms/toggles/radio';
import { OverlayContent } from '../../../shared/overlay/overlay-content';

export interface UspsChoice {
  type: 'fix' | 'edit';
  usps: UspsMonitoring;
}

/** Which of the member's addresses is watched for redirected mail. */
@Component({
  selector: 'usps-ov',
  imports: [MatButton, Radio],
  template: `
    <div class="qf-dialog">
      <h2>{{ data().type === 'fix' ? 'Fix your address' : 'Monitored address' }}</h2>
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
      <button
        matButton="filled"
        type="button"
        [class.loadactive]="saving()"
        [attr.aria-busy]="saving()"
        (click)="Save()"
      >
        Save
      </button>
    </div>
  `,
  styles: `
    .choices {
      display: grid;
      gap: 8px;
      margin: 16px 0 20px;
    }
    button {
      width: 100%;
    }
  `,
})
export class UspsOv extends OverlayContent<UspsChoice, UspsMonitoring> {
  private readonly _chosen = signal<number | null>(null);
  protected readonly active_index = computed(() => this._chosen() ?? this.data().usps.activeIndex);
  protected readonly addresses = computed(() =>
    this.data().usps.addresses.map((address) => AddressHtmlFormat(address)),
  );
  protected readonly saving = signal(false);
  protected readonly problem = signal('');

  protected UspsAddressChange(index: number): void {
    this._chosen.set(index);
    this.problem.set('');
  }

  protected async Save(): Promise<void> {
    if (this.saving()) return;
    const index = this.active_index();
    if (index === this.data().usps.activeIndex && this.data().type === 'edit') return this.closeDialog?.();
    this.saving.set(true);
    try {
      const data = { action: 'save-usps-address', index } as const;
      this.closeDialog?.(accepted(await API.fetch({ data, silent: true, events: false })));
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      this.problem.set(failure.message);
    } finally {
      this.saving.set(false);
    }
  }
}
