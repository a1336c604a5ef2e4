/*
 * Shows the monitored postal address in a dialog, which closes with the new UspsMonitoring once
 * the embedded component reports that it was saved. Both types use the same component; 'fix' and
 * 'edit' differ only in the heading.
 */
import { Component } from '@angular/core';
import type { UspsMonitoring } from '../../../../contract/identity.ts';
import { OverlayContent } from '../../../shared/overlay/overlay-content';
import { UspsAddress } from '../../../shared/premium/usps-address';

export interface UspsChoice {
  type: 'fix' | 'edit';
  usps: UspsMonitoring;
}

@Component({
  selector: 'usps-ov',
  imports: [UspsAddress],
  template: `
    <div class="qf-dialog">
      <h2>{{ data().type === 'fix' ? 'Fix your address' : 'Monitored address' }}</h2>
      <usps-address [usps]="data().usps" (saved)="closeDialog?.($event)" />
    </div>
  `,
})
export class UspsOv extends OverlayContent<UspsChoice, UspsMonitoring> {}
