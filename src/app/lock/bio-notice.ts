/*
 * Offers two ways on when saving behind biometrics has failed: one button opens the device
 * settings, the other only emits `UsePIN` and leaves the change of step to the parent. It keeps no
 * state and doesn't remove itself.
 */
import { Component, output } from '@angular/core';
import { open } from '../../native/app-settings';
import { captureException } from '../../shared/core/report';
import { isNativeAndroid } from '../../shared/util/platform';

/** Says that the phone couldn't save the password behind its biometrics. */
@Component({
  selector: 'bio-notice',
  template: `
    <h2>Failed to store password using fingerprint authentication.</h2>
    <p>
      For security reasons, please go to your device's settings, select "Security" and ensure fingerprint verification
      is set up before enabling this feature.
    </p>
    <button class="qf-button" (click)="OpenSettings()">Open Device Settings</button>
    <hr />
    <button class="qf-button tonal" (click)="UsePIN.emit()">Use PIN instead</button>
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--qf-4);
    }
    p {
      margin: 0;
    }
    hr {
      width: 100%;
      margin: 0;
      border: 0;
      border-top: 1px solid var(--qf-track);
    }
  `,
})
export class BioNotice {
  readonly UsePIN = output();

  OpenSettings(): void {
    // Android asks for the 'biometric' settings, every other platform for 'application_details'. A
    // rejected call is only reported, and the notice stays.
    open({ action: isNativeAndroid() ? 'biometric' : 'application_details' }).catch(captureException);
  }
}
