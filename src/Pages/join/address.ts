import { Component, signal } from '@angular/core';
import { HomeAddress } from './home-address';
import { stateCode, validateAddress, zipCode } from './identity';
import { JoinPageWithSession, joiningScreen } from './join-page';
import { JoinScreen } from './join-screen';

@Component({
  selector: 'address-page',
  imports: [HomeAddress, JoinScreen],
  templateUrl: 'address.html',
})
export class AddressPage extends JoinPageWithSession<
  'join-address',
  { street: string; aptno: string; city: string; state: string; zip: string }
> {
  protected override action = 'join-address' as const;
  /** The apartment number doesn't look valid. */
  protected readonly apt_warning = signal(false);
  private _bypass = false;

  constructor() {
    super({ street: '', aptno: '', city: '', state: '', zip: '' });
  }

  protected override _ValidateInputs(): void {
    this.apt_warning.set(false);
    const typed = this.input();
    for (const name of ['street', 'city', 'state', 'zip'] as const) {
      const { error, message } = validateAddress(typed[name], name);
      if (error) this._SetError(name, message);
    }
  }

  protected override _GetParams() {
    const { street, aptno, city, state, zip } = this.input();
    return {
      street,
      city,
      zip: zipCode(zip),
      state: stateCode(state),
      ...(aptno && { aptno }),
      addrbypass: this._bypass,
    };
  }

  protected override _Refused(message: string): boolean {
    if (message !== 'invalid apartment') return false;
    this.apt_warning.set(true);
    return true;
  }

  /** The member confirms that the apartment number is correct. */
  ByPass(): void {
    this._bypass = true;
    void this.Submit().finally(() => (this._bypass = false));
  }
}

export const RoutePageModule = joiningScreen(AddressPage, 'address');
