/*
 * Sends the member to the phone's settings and waits for the app to come back. Once the call that
 * opens the settings has settled, a listener for the resume event goes on the top window's
 * document. An event whose detail has a true `state` closes the dialog with 'granted'.
 */
import { Component, DestroyRef, inject } from '@angular/core';
import { open } from '../../../native/app-settings';
import { captureException } from '../../../shared/core/report';
import { OverlayContent } from '../../../shared/overlay/overlay-content';
import { isNativeIOS } from '../../../shared/util/platform';

/**
 * Shown if the phone blocks the app's notifications. Phones ask for permission only once, so the member has to open the
 * phone's settings.
 */
@Component({
  selector: 'push-disabled-ov',
  template: `
    <div class="qf-dialog">
      <h2>Push notifications are disabled.</h2>
      <p>
        You first need to enable Quillfin notifications from your phone's settings and then come back to this page to
        enable push notifications.
      </p>
      <p>To do that, go to Settings > {{ apps }} Quillfin > Notifications > Turn on notifications</p>
      <div class="qf-dialog-actions">
        <button class="qf-button" type="button" (click)="OpenSettings()">Open Settings</button>
      </div>
    </div>
  `,
  styles: `
    p {
      margin: 12px 0 0;
      color: var(--qf-muted);
    }
  `,
})
export class MonitoringAlertDisabledPushNotificationOv extends OverlayContent<object, 'granted'> {
  protected readonly apps = isNativeIOS() ? '' : 'Apps >';
  private readonly _gone = new AbortController();

  constructor() {
    super();
    inject(DestroyRef).onDestroy(() => this._gone.abort());
  }

  protected async OpenSettings(): Promise<void> {
    // A failed call goes to `captureException`, so the listener below is still added.
    await open({ action: 'application_details' }).catch(captureException);
    const back = (event: Event): void => {
      if ((event as CustomEvent<{ state: boolean }>).detail.state) this.closeDialog?.('granted');
    };
    // This document can outlive the dialog, so destroying the component aborts the signal to take
    // the listener off. If that happens while `open` is pending, the signal is already aborted and
    // nothing is added.
    (window.top ?? window).document.addEventListener('$notifications:resume', back, { signal: this._gone.signal });
  }
}
