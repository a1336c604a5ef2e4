import { Component } from '@angular/core';
import { dialogHost } from '../../overlay/modal-dialog';
import { CreditSimulatorOverlay } from './credit-simulator-overlay';
import type { ScenarioType, SimulatorData, Step } from './scenarios';

/** Place this on a page to open the simulator from there. */
@Component({
  selector: 'credit-simulator',
  template: '',
  host: { hidden: '' },
})
export class CreditSimulator {
  private readonly _dialog = dialogHost();

  /** Resolves when the member closes the simulator. */
  async OpenSimulator(data: SimulatorData, type?: ScenarioType, step?: Step): Promise<void> {
    await this._dialog.Ask(CreditSimulatorOverlay, { data, type, step }, { hostid: 'credit-simulator' });
  }
}
