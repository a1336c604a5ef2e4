import { Component, DestroyRef, inject, input, type OnInit, output, signal } from '@angular/core';
import fingerprint from '@phosphor-icons/core/regular/fingerprint.svg';
import keypad from '@phosphor-icons/core/regular/numpad.svg';
import { askFromNowOn } from '../../../shared/api/ask-from-now-on';
import { events } from '../../../shared/core/events';
import { nativeApp } from '../../../native/native-app';
import { pageParts } from '../../../shared/forms/page-parts';
import { dialogHost } from '../../../shared/overlay/modal-dialog';
import { confirmPassword } from '../../../shared/settings/confirm-password';
import { GetBiometricLabel } from './biometric-label';
import type { SaveOutcome } from './save-outcome';

const store = () => import('../../../native/app-auth');
const settled = (answer: Promise<unknown>): Promise<boolean> =>
  answer.then(
    () => true,
    () => false,
  );
const locked_out = 'BIOMETRIC_LOCKED_OUT';

/** Quick login on the phone, by PIN, fingerprint or face. */
@Component({
  selector: 'quick-login',
  imports: [pageParts],
  template: `
    @if (has_pin() || has_biometric()) {
      <section class="qf-card qf-rows">
        <div class="qf-card-head"><h2>On This Phone</h2></div>
        @if (has_pin()) {
          <div class="qf-row">
            <qf-icon [src]="keypad" />
            <span class="qf-row-main">
              <span class="qf-name">PIN</span>
              <span class="qf-muted dots" aria-hidden="true">****</span>
            </span>
            @if (!biometric_enabled()) {
              <button class="qf-link" type="button" aria-label="Edit PIN" (click)="editPin.emit()">Edit</button>
            }
          </div>
        }
        @if (has_biometric()) {
          <div class="qf-row">
            <qf-icon [src]="fingerprint" />
            <span class="qf-name qf-row-main">{{ biometric_label() }}</span>
            <ng-toggle
              [arialabel]="biometric_label()"
              [clicktoggle]="false"
              [checked]="biometric_enabled()"
              [disabled]="biometric_pending()"
              (checkedChange)="BiometricSwitch($event)"
            />
          </div>
        }
      </section>
    }
  `,
  styles: `
    .qf-row > qf-icon {
      margin: 0 8px;
      color: var(--qf-muted);
    }
    .qf-row .qf-name {
      overflow-wrap: anywhere;
    }
  `,
  host: { class: 'qf-parts' },
})
export class QuickLogin implements OnInit {
  /** The member's primary address. */
  readonly email = input.required<string>();
  readonly editPin = output();

  protected readonly fingerprint = fingerprint;
  protected readonly keypad = keypad;
  protected readonly has_pin = signal(false);
  protected readonly has_biometric = signal(false);
  protected readonly biometric_enabled = signal(false);
  protected readonly biometric_pending = signal(false);
  protected readonly biometric_label = signal('');

  private readonly _dialog = dialogHost();
  private _locked = false;

  constructor() {
    // The member may have changed the phone's settings in the meantime.
    const back = events.subscribe('$native:inforeground', () => void this._Load());
    inject(DestroyRef).onDestroy(() => back.unsubscribe());
  }

  ngOnInit(): void {
    void this._Load();
  }

  private async _Load(): Promise<void> {
    const { hasBiometric, hasPasscode, quickAccess } = await store();
    const kind = await hasBiometric().catch((reason: unknown) => (reason === locked_out ? locked_out : null));
    // Nothing appears until all of this is known, so the switch and "Edit" don't change by themselves.
    const access = await quickAccess().catch(() => null);
    const pin = await settled(hasPasscode());
    this._locked = kind === locked_out;
    this.biometric_enabled.set(access === 'bio' && kind !== null && !this._locked);
    if (kind) this.biometric_label.set(GetBiometricLabel(nativeApp.platform(), kind));
    this.has_biometric.set(kind !== null);
    this.has_pin.set(pin);
  }

  protected async BiometricSwitch(on: boolean): Promise<void> {
    if (this.biometric_pending()) return;
    this.biometric_pending.set(true);
    try {
      if (on) await this._Enable();
      else await this._Disable();
    } finally {
      this.biometric_pending.set(false);
    }
  }

  private async _Enable(): Promise<void> {
    const { PasswordCheckDialog } = await import('./password-check-dialog');
    const data = {
      locked: this._locked,
      save: (password: string, captcha?: string) => this._SaveBiometric(password, captcha),
    };
    await this._dialog.Ask(PasswordCheckDialog, data, { withclose: false });
  }

  private async _SaveBiometric(password: string, captcha?: string): Promise<SaveOutcome> {
    // The service knows whether this is the password: the phone may not have saved any yet.
    const checked = await confirmPassword(password, captcha);
    if (checked.error) return checked;
    const { blockBiometric, saveAuthBiometric } = await store();
    await settled(blockBiometric(false));
    const texts = ['Confirm your identity', 'Authenticate in order to enable biometric login'] as const;
    if (!(await settled(saveAuthBiometric(this.email(), password, ...texts)))) {
      await settled(blockBiometric(true));
      return { error: true };
    }
    await askFromNowOn();
    this.has_biometric.set(true);
    this.biometric_enabled.set(true);
    return { error: false };
  }

  private async _Disable(): Promise<void> {
    const { DisableBiometricDialog } = await import('./disable-biometric-dialog');
    const data = { biotype: this.biometric_label(), save: () => this._BlockBiometric() };
    await this._dialog.Ask(DisableBiometricDialog, data, { withclose: false });
  }

  private async _BlockBiometric(): Promise<SaveOutcome> {
    const { blockBiometric, enablePasscode, hasPasscode } = await store();
    if (!(await settled(blockBiometric(true)))) return { error: true };
    this.has_pin.set(await settled(hasPasscode()));
    if (this.has_pin()) await settled(enablePasscode(true));
    this.biometric_enabled.set(false);
    events.emit('$app:logout');
    return { error: false };
  }
}
