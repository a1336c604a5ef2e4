/*
 * `untilNextTry` puts a page with the reason for a failure in place of the app's content, then
 * resolves after a pause, on a click or when the browser is online again. The page runs in a small
 * Angular application of its own. It can outlast several waits, so `shown` and `go` are kept at
 * module level.
 */
import { Component, computed, createComponent, input, inputBinding, output, outputBinding } from '@angular/core';
import { createApplication } from '@angular/platform-browser';
import { HideSplashScreen } from '../native/components/splashscreen';
import { IpBlocked } from '../shared/display/ip-blocked';
import { pageParts } from '../shared/forms/page-parts';
import { type HttpFailure, isMaintenance } from '../shared/http/failure';

/** Milliseconds between two tries. */
const pause = 5_000;

/** Shown instead of the first page, as long as the service can't tell whether the member is still signed in. */
@Component({
  selector: 'no-connection',
  imports: [IpBlocked, pageParts],
  template: `
    <div class="qf-state" role="alert">
      <qf-plume kind="broken" />
      <h2>{{ words()[0] }}</h2>
      <p>{{ words()[1] }}</p>
      @if (failure().status === 403) {
        <ip-blocked [rayid]="failure().rayid" />
      }
      <button class="qf-button" type="button" (click)="again.emit()">Try again</button>
    </div>
  `,
  styles: `
    :host {
      display: grid;
      align-content: center;
      min-height: 100dvh;
    }
  `,
})
class NoConnection {
  readonly failure = input.required<HttpFailure>();
  readonly again = output();

  /**
   * The first match decides: maintenance data wins even with status 403, and a 500 without it gets
   * the last text.
   */
  protected readonly words = computed(() => {
    const { status, message, data } = this.failure();
    if (isMaintenance(data)) return [data.title ?? 'Quillfin will be right back', message];
    if (status < 0)
      return ['No connection', "We can't reach Quillfin. The app continues as soon as you are back online."];
    if (status === 403) return ['Quillfin is blocked here', message];
    return ['Quillfin has a problem', 'You are still signed in. The app continues as soon as the problem is solved.'];
  });
}

let shown: { status: number; remove: () => void } | undefined;
/**
 * Replaced by each wait. Until the first one begins, a click on the button does nothing.
 */
let go = (): void => undefined;

async function show(failure: HttpFailure): Promise<void> {
  // Two failures in a row with status 503 leave the page as it is, while a change from 503 to 403
  // destroys its application and builds another.
  if (shown?.status === failure.status) return;
  shown?.remove();
  const app = await createApplication();
  // The arrow function reads `go` at the time of the click. Passing `go` itself would tie the
  // button to the wait that was current when the page was built.
  const page = createComponent(NoConnection, {
    environmentInjector: app.injector,
    bindings: [inputBinding('failure', () => failure), outputBinding('again', () => go())],
  });
  // Without this, change detection wouldn't reach the page and its texts would stay empty.
  app.attachView(page.hostView);
  document.querySelector('crd-app')?.replaceChildren(page.location.nativeElement as HTMLElement);
  HideSplashScreen();
  shown = { status: failure.status, remove: () => app.destroy() };
}

/** Says why the app can't start, and waits until it is worth asking the service again. */
export async function untilNextTry(failure: HttpFailure): Promise<void> {
  await show(failure);
  await new Promise<void>((resolve) => {
    const timer = setTimeout(resolve, pause);
    // Ends the wait early, and stops the timer as it is no longer needed.
    go = () => {
      clearTimeout(timer);
      resolve();
    };
    addEventListener('online', go, { once: true });
  });
}
