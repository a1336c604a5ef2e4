import { afterNextRender, booleanAttribute, Component, inject, Injector, input, model, output } from '@angular/core';
import backspace from '@phosphor-icons/core/regular/backspace.svg';
import { Icon } from '../../display/icon';

const pin_length = 4;

/** Takes a PIN by tap or by key, and shows only how many digits there are. */
@Component({
  selector: 'pin-pad',
  imports: [Icon],
  templateUrl: 'pin-pad.html',
  styleUrl: 'pin-pad.scss',
  host: { '(document:keydown)': 'OnKey($event)' },
})
export class PinPad {
  readonly pin = model('');
  /** Why the last PIN wasn't accepted. */
  readonly problem = input('');
  readonly busy = input(false, { transform: booleanAttribute });
  readonly entered = output<string>();

  private readonly _injector = inject(Injector);
  protected readonly places = Array.from({ length: pin_length }, (_, i) => i);
  protected readonly keys = ['1', '2', '3', '4', '5', '6', '7', '8', '9', '0'];
  protected readonly backspace = backspace;

  KeyPad(key: string): void {
    if (this.busy() || this.pin().length === pin_length) return;
    if (key === 'back') return this.pin.update((pin) => pin.slice(0, -1));
    this.pin.update((pin) => pin + key);
    // On a slow phone, all digits can arrive before the page is updated. If the owner emptied the PIN before that, the
    // binding would see no change, and the pad would stay full.
    if (this.pin().length === pin_length)
      afterNextRender(() => this.entered.emit(this.pin()), { injector: this._injector });
  }

  protected OnKey({ key, ctrlKey, metaKey, altKey }: KeyboardEvent): void {
    if (ctrlKey || metaKey || altKey) return;
    if (key === 'Backspace') this.KeyPad('back');
    else if (this.keys.includes(key)) this.KeyPad(key);
  }
}
