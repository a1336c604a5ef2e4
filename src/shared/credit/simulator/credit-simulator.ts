import { Component, viewChild } from '@angular/core';
import { ngModalDialog } from '../../overlay/modal-dialog';
import { CreditSimulatorOverlay } from './credit-simulator-overlay';
import type { ScenarioType, SimulatorData, Step } from './scenarios';

/** Place this on a page to open the simulator from there. */
@Component({
  selector: 'credit-simulator',
  imports: [ngModalDialog],
  template: '<modal-dialog />',
  host: { hidden: '' },
})
export class CreditSimulator {
  private readonly _host = viewChild.required(ngModalDialog);

  /** Resolves when the member closes the simulator. */
  async OpenSimulator(data: SimulatorData, type?: ScenarioType, step?: Step): Promise<void> {
    await this._host().Ask(CreditSimulatorOverlay, { data, type, step }, { hostid: 'credit-simulator' });
  }
}
