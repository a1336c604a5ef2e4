/*
 * Shows a captcha in the page or, in the native app, asks for it through a separate browser
 * module, and emits the resulting token. The choice is made once, after the first render, when the
 * element for the captcha exists. Both ways load their code on demand, and a failure on either
 * shows the same message.
 */
import { afterNextRender, Component, DestroyRef, ElementRef, inject, output, signal, viewChild } from '@angular/core';
import { isNativeApp } from '../util/platform';
import { settings } from '../core/settings';
import { localForms } from './local-forms';

/** Checks that the visitor is a person. Each token can be used for one request. */
@Component({
  selector: 'recaptcha',
  template: `
    <div #place></div>
    @if (in_browser) {
      <button class="qf-button tonal" type="button" [disabled]="asking()" (click)="Ask()">
        Open the security check
      </button>
    }
    @if (failed()) {
      <p class="qf-message bad" role="alert">The security check couldn't be loaded. Please try again later.</p>
    }
  `,
})
export class Recaptcha {
  readonly callback = output<string>();
  readonly expiredCallback = output();

  protected readonly in_browser = isNativeApp();
  protected readonly asking = signal(false);
  protected readonly failed = signal(false);
  private readonly _place = viewChild.required<ElementRef<HTMLElement>>('place');
  private readonly _destroyed = inject(DestroyRef);

  constructor() {
    afterNextRender(() => void (this.in_browser ? this.Ask() : this._Show().catch(() => this.failed.set(true))));
  }

  /** If the member closes the captcha without solving it, they can open it again. */
  protected async Ask(): Promise<void> {
    this.asking.set(true);
    this.failed.set(false);
    try {
      const token = await (await import('./captcha-browser')).captchaInBrowser();
      // An empty result means that no token was obtained; the button then stays available. The
      // component may also be gone by now, and a destroyed output must not emit.
      if (token && !this._destroyed.destroyed) this.callback.emit(token);
    } catch {
      this.failed.set(true);
    }
    this.asking.set(false);
  }

  private async _Show(): Promise<void> {
    const load = settings.outside.captcha
      ? async () => (await import('./clients/captcha')).captcha
      : localForms?.captcha;
    // Rejects the promise, which the constructor turns into the message on the page.
    if (!load) throw new Error('There is no key for the captcha');
    const show = await load();
    const remove = await show(this._place().nativeElement, {
      solved: (token) => this._destroyed.destroyed || this.callback.emit(token),
      expired: () => this._destroyed.destroyed || this.expiredCallback.emit(),
    });
    // If the component was destroyed while the captcha was loading, it is removed at once.
    // Otherwise removal waits for the component's end.
    if (this._destroyed.destroyed) remove();
    else this._destroyed.onDestroy(remove);
  }
}
