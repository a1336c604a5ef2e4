/*
 * Shows the 2-Step Verification toggle, whose two directions take different paths. Turning it off
 * saves one setting directly, while turning it on opens a dialog that confirms the phone number
 * and saves the setting itself. Here `on` is set only after either path has succeeded, so a
 * refusal or a closed dialog leaves it as it was.
 */
import { Component, model } from '@angular/core';
import { change } from '../change/change';
import { pageParts } from '../forms/page-parts';
import { dialogHost } from '../overlay/modal-dialog';
import { notSaved } from './not-saved';
import { saveNotifications } from './phone-calls';
import { tooltip_verif_two } from './texts';

/** Turns sign-in codes on or off. The codes are sent to a phone, so the member has to confirm its number first. */
@Component({
  selector: 'two-step-switch',
  imports: [pageParts],
  template: `
    <span class="qf-name">2-Step Verification</span>
    <tool-tip label="About 2-Step Verification" [popupcontent]="tip" />
    <ng-toggle
      arialabel="2-Step Verification"
      [clicktoggle]="false"
      [checked]="on()"
      [disabled]="saving()"
      (checkedChange)="Switch($event)"
    />
  `,
  styles: `
    :host {
      flex: 1;
      display: flex;
      align-items: center;
      gap: 14px;
    }
    ng-toggle {
      margin-left: auto;
    }
  `,
})
export class TwoStepSwitch {
  readonly on = model.required<boolean>();
  /** Only digits, or empty. */
  readonly number = model('');

  protected readonly tip = tooltip_verif_two;
  private readonly _off = change({
    send: (_: null, once) => saveNotifications({ twoFactorAuthentication: false }, once),
    says: () => ['2-Step Verification', 'was turned off'],
    reason: () => notSaved,
  });
  /**
   * Covers only turning off. While turning on, the dialog tracks its own calls.
   */
  protected readonly saving = this._off.busy;
  private readonly _dialog = dialogHost();

  async Switch(on: boolean): Promise<void> {
    if (on) await this._TurnOn();
    else if (await this._off.run(null)) this.on.set(false);
  }

  private async _TurnOn(): Promise<void> {
    const { TwoStepsVerification } = await import('./two-steps-verification');
    const phone = { number: this.number(), code: '' };
    const turnOn = { twoFactorAuthentication: true };
    // The dialog saves `turnOn` in the same call as the number, so nothing is left to save here
    // afterwards.
    const result = await this._dialog.Ask(TwoStepsVerification, { phone, noremove: true, type: 'settings', turnOn });
    if (!result) return;
    // The member may have entered another number in the dialog, so the result replaces the old
    // one.
    this.number.set(result.phone);
    this.on.set(true);
  }
}
