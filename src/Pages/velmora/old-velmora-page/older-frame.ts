import { Component, computed, effect, type ElementRef, inject, linkedSignal, viewChild } from '@angular/core';
import { events } from '../../../shared/core/events';
import type { FromFrame, ToFrame } from '../../../shared/core/frame-messages';
import { heldVisit } from '../../../shared/http/visit';
import { Toast } from '../../../shared/overlay/toast';
import { apiSession, shownAccount } from '../../../shared/session/api-session';
import { getSignOn } from '../../../shared/session/user-session';
import { hear } from './from-frame';
import { offerModules } from './older-modules';
import { OlderPlace } from './older-place';

const visitor = 'visitor';
/** How long the older application may take to start. */
const patience = 30_000;

/**
 * The frame with the older application. It starts when it is first needed. After that, it is only told which page to
 * show.
 */
@Component({
  selector: 'older-frame',
  template: `
    @for (member of frames(); track member) {
      <iframe #frame src="legacy/" title="Quillfin" (load)="_OnLoad()"></iframe>
    }
  `,
  styleUrl: 'older-frame.scss',
  host: { '[hidden]': '!place.page()', '(window:message)': '_OnMessage($event)' },
})
export class OlderFrame {
  protected readonly place = inject(OlderPlace);
  private readonly _toast = inject(Toast);
  private readonly _frame = viewChild<ElementRef<HTMLIFrameElement>>('frame');

  /**
   * The member and the account that they are using. A change creates a new frame, so that it knows nothing about the
   * previous member. If only the session has ended, the same member finds the frame unchanged.
   */
  private readonly _member = computed(() => {
    const { id, authUser } = getSignOn() ?? {};
    return id ? `${id} ${authUser ?? ''}` : visitor;
  });
  /** The member for whom the frame was started; null if there is no frame. */
  private readonly _started = linkedSignal<{ member: string; is_shown: boolean }, string | null>({
    source: () => ({ member: this._member(), is_shown: this.place.page() !== null }),
    computation: ({ member, is_shown }, before) =>
      is_shown || (before?.value === member && member !== visitor) ? member : null,
  });
  protected readonly frames = computed(() =>
    [this._started()].filter((member) => member !== null && !this.place.failed()),
  );

  private readonly _window = computed(() => this._frame()?.nativeElement.contentWindow ?? null);
  private readonly _booted = linkedSignal({ source: this._window, computation: () => false });

  constructor() {
    offerModules();
    this.place.set_aside.subscribe(() => this._window()?.setPageAside?.());
    effect(() => {
      const [session, visit] = [apiSession(), heldVisit()];
      if (this._booted() && session && visit)
        this._Tell({ type: 'session', data: { ...session, qfencrypt: visit.key, account: shownAccount() } });
    });
    effect(() => {
      const page = this.place.page();
      if (!page || !this._booted()) return;
      this._Tell({ type: 'routeData', data: page.data });
      this._Tell({ type: 'location', data: page.address });
    });
    effect((onCleanup) => {
      if (!this.place.page() || this._booted()) return;
      const timer = setTimeout(() => this.place.failed.set(true), patience);
      onCleanup(() => clearTimeout(timer));
    });
    // Shows the loading state. The frame ends it when its page is ready.
    effect((onCleanup) => {
      if (!this.place.page() || this.place.failed()) return;
      events.emit('$page:vlm:transition', true);
      onCleanup(() => events.emit('$page:vlm:transition', false));
    });
  }

  /** Some browsers tell at once that the document couldn't be loaded: they show their own, which is out of reach. */
  protected _OnLoad(): void {
    if (!this._booted() && !this._frame()?.nativeElement.contentDocument) this.place.failed.set(true);
  }

  private _Tell(message: ToFrame): void {
    this._window()?.postMessage(message, location.origin);
  }

  protected _OnMessage({ source, origin, data }: MessageEvent<FromFrame>): void {
    if (!source || source !== this._window() || origin !== location.origin) return;
    if (data.type === 'booted') this._booted.set(true);
    else if (data.type === 'toast') void this._toast.Show(data.data);
    else hear(data);
  }
}
