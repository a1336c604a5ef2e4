import { Component, computed, effect, type ElementRef, inject, linkedSignal, viewChild } from '@angular/core';
import { events } from '../../../shared/core/events';
import type { FromFrame, ToFrame } from '../../../shared/core/frame-messages';
import { heldVisit } from '../../../shared/http/visit';
import { apiSession } from '../../../shared/session/api-session';
import { getSignOn } from '../../../shared/session/user-session';
import { hear } from './from-frame';
import { offerModules } from './older-modules';
import { OlderPlace } from './older-place';

const visitor = 'visitor';

/** The older application. It starts when it is first needed, and from then on only hears where to go. */
@Component({
  selector: 'older-frame',
  template: `
    @for (member of frames(); track member) {
      <iframe #frame src="legacy/" title="Quillfin"></iframe>
    }
  `,
  styleUrl: 'older-frame.scss',
  host: { '[hidden]': '!place.wanted()', '(window:message)': '_OnMessage($event)' },
})
export class OlderFrame {
  protected readonly place = inject(OlderPlace);
  private readonly _frame = viewChild<ElementRef<HTMLIFrameElement>>('frame');

  /**
   * Another member, or another account, gets a frame that knows nothing of the one before. Whose session has only run out
   * finds theirs as it was.
   */
  private readonly _member = computed(() => {
    const { id, authUser } = getSignOn() ?? {};
    return id ? `${id} ${authUser ?? ''}` : visitor;
  });
  /** For whom it was started. */
  private readonly _started = linkedSignal<{ member: string; wanted: boolean }, string | null>({
    source: () => ({ member: this._member(), wanted: this.place.wanted() !== null }),
    computation: ({ member, wanted }, before) =>
      wanted || (before?.value === member && member !== visitor) ? member : null,
  });
  protected readonly frames = computed(() => [this._started()].filter((member) => member !== null));

  private readonly _window = computed(() => this._frame()?.nativeElement.contentWindow ?? null);
  private readonly _booted = linkedSignal({ source: this._window, computation: () => false });

  constructor() {
    offerModules();
    effect(() => {
      const [session, visit] = [apiSession(), heldVisit()];
      if (this._booted() && session && visit)
        this._Tell({ type: 'session', data: { ...session, qfencrypt: visit.key } });
    });
    effect(() => {
      const wanted = this.place.wanted();
      if (!wanted || !this._booted()) return;
      this._Tell({ type: 'routeData', data: wanted.data });
      this._Tell({ type: 'location', data: wanted.address });
    });
    // It says when the page is there.
    effect(() => {
      if (this.place.wanted()) events.emit('$page:vlm:transition', true);
    });
  }

  private _Tell(message: ToFrame): void {
    this._window()?.postMessage(message, location.origin);
  }

  protected _OnMessage({ source, origin, data }: MessageEvent<FromFrame>): void {
    if (!source || source !== this._window() || origin !== location.origin) return;
    if (data.type === 'booted') this._booted.set(true);
    else hear(data);
  }
}
