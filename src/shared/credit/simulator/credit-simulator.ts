import { Component, viewChild } from '@angular/core';
import { ngModalDialog } from '../../overlay/modal-dialog';
import { CreditSimulatorOverlay } from './credit-simulator-overlay';
import type { ScenarioType, SimulatorData } from './scenarios';

/** A place in a page from which the simulator opens. */
@Component({
  selector: 'credit-simulator',
  imports: [ngModalDialog],
  template: '<modal-dialog />',
  host: { hidden: '' },
})
export class CreditSimulator {
  private readonly _host = viewChild.required(ngModalDialog);

  /** Resolves when the member is done with it. */
  async OpenSimulator(data: SimulatorData, type?: ScenarioType): Promise<void> {
    await this._host().Ask(CreditSimulatorOverlay, { data, type }, { hostid: 'credit-simulator' });
  }
}
