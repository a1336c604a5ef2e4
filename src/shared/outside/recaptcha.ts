import { afterNextRender, Component, DestroyRef, ElementRef, inject, output, signal, viewChild } from '@angular/core';
import { settings } from '../core/settings';
import { localForms } from './local-forms';

/** Checks that the visitor is a person. Each token can be used for one request. */
@Component({
  selector: 'recaptcha',
  template: `
    <div #place></div>
    @if (failed()) {
      <p class="qf-message bad" role="alert">The security check couldn't be loaded. Please try again later.</p>
    }
  `,
})
export class Recaptcha {
  readonly callback = output<string>();
  readonly expiredCallback = output();

  protected readonly failed = signal(false);
  private readonly _place = viewChild.required<ElementRef<HTMLElement>>('place');
  private readonly _destroyed = inject(DestroyRef);

  constructor() {
    afterNextRender(() => void this._Show().catch(() => this.failed.set(true)));
  }

  private async _Show(): Promise<void> {
    const load = settings.outside.captcha
      ? async () => (await import('./clients/captcha')).captcha
      : localForms?.captcha;
    if (!load) throw new Error('There is no key for the captcha');
    const show = await load();
    const remove = await show(this._place().nativeElement, {
      solved: (token) => this._destroyed.destroyed || this.callback.emit(token),
      expired: () => this._destroyed.destroyed || this.expiredCallback.emit(),
    });
    if (this._destroyed.destroyed) remove();
    else this._destroyed.onDestroy(remove);
  }
}
