/*
 * Lets a visitor try the parts of the app's shell and the abilities of a phone from plain buttons.
 * One component opens the modal, splash screen and spinner, and uses timers to end the latter two.
 * The other calls the device and waits for its answer where there is one to show. Both put their
 * results in a signal that a status line prints.
 */
import { Component, signal } from '@angular/core';
import { Share } from '../../../native/app-utilities';
import { ShowModal } from '../../../native/components/modal';
import { HideSplashScreen, SetUpdatesProgress } from '../../../native/components/splashscreen';
import { HideSpinner, ShowSpinner } from '../../../native/components/spinner';
import { Device } from '../../../native/device';
import { events } from '../../../shared/core/events';
import { nativeApp } from '../../../native/native-app';
import type { GalleryEntry } from '../gallery-entry';

/**
 * Shared by both components, which take it with the shorthand `styles`.
 */
const styles = `
  button {
    margin: 0 8px 8px 0;
  }
`;

@Component({
  template: `
    <button class="qf-button blue-brds" type="button" (click)="Ask()">A question</button>
    <button class="qf-button grey-brds" type="button" (click)="Update()">An update</button>
    <button class="qf-button grey-brds" type="button" (click)="Wait()">Busy</button>
    <p role="status">{{ answer() }}</p>
  `,
  styles,
})
class ShellParts {
  protected readonly answer = signal('');

  protected Ask(): void {
    const modal = ShowModal('<h2>Stay informed?</h2><p>Alerts come as they happen.</p>', 'Yes', 'Not now');
    // Takes the answer first and returns the handler, so `close('Yes')` below closes nothing yet.
    // When the handler runs, it closes the modal and then shows the answer.
    const close = (answer: string) => () => {
      modal.close();
      this.answer.set(answer);
    };
    modal.onOk(close('Yes'));
    modal.onCancel(close('Not now'));
  }

  /**
   * Both timers count from the click: progress is 0 at once and 100 after 50 ms, and the splash
   * screen is hidden after 2,000 ms, which is 1,950 ms later. The timers aren't tied to the
   * component, so the screen is hidden even if the visitor has left.
   */
  protected Update(): void {
    SetUpdatesProgress(0, 0, 'Downloading Updates');
    setTimeout(() => SetUpdatesProgress(100, 1_500), 50);
    setTimeout(HideSplashScreen, 2_000);
  }

  /**
   * Nothing in the page ends the wait, so the timer has to hide the spinner, 1.5 seconds after the
   * click.
   */
  protected Wait(): void {
    ShowSpinner();
    setTimeout(HideSpinner, 1_500);
  }
}

/** What a phone can do, and what a browser shows instead. */
@Component({
  template: `
    <button class="qf-button blue-brds" type="button" (click)="Leave()">Leave the app</button>
    <button class="qf-button grey-brds" type="button" (click)="Lock()">Lock</button>
    <button class="qf-button grey-brds" type="button" (click)="Notify()">Notifications</button>
    <button class="qf-button grey-brds" type="button" (click)="Share()">Share</button>
    <button class="qf-button grey-brds" type="button" (click)="Prove()">Biometrics</button>
    <p role="status">{{ answer() }}</p>
  `,
  styles,
})
class PhoneParts {
  protected readonly answer = signal('');

  protected Leave(): void {
    void Device.app.minimize();
  }

  /** Simulates coming back after a long absence. */
  protected Lock(): void {
    events.emit('$native:lock');
  }

  protected async Notify(): Promise<void> {
    // The text is set only once the request has settled. If it rejects, the previous answer stays.
    this.answer.set((await nativeApp.EnablePushNotifications()) ? 'Notifications are on' : 'Notifications are off');
  }

  protected async Share(): Promise<void> {
    // The bare name is the imported function, not this method, which would need `this.`.
    await Share('Quillfin', 'All my money in one place', location.origin);
  }

  protected async Prove(): Promise<void> {
    // Both outcomes become text: success gives a fixed sentence, and a rejection gives its `code`.
    // The second handler expects an object, since it destructures what it is given.
    const passed = await Device.biometrics.ask({ description: 'See your balances' }).then(
      () => 'It is you',
      ({ code }: { code: string }) => code,
    );
    this.answer.set(passed);
  }
}

export const entries: GalleryEntry[] = [
  { name: 'Shell', component: ShellParts },
  { name: 'Phone', component: PhoneParts },
];
