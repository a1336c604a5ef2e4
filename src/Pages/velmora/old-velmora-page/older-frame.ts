import { Component, computed, effect, type ElementRef, inject, linkedSignal, viewChild } from '@angular/core';
import { events } from '../../../shared/core/events';
import type { FromFrame, ToFrame } from '../../../shared/core/frame-messages';
import { heldVisit } from '../../../shared/http/visit';
import { apiSession } from '../../../shared/session/api-session';
import { getSignOn, hasSession } from '../../../shared/session/user-session';
import { hear } from './from-frame';
import { offerModules } from './older-modules';
import { OlderPlace } from './older-place';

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

  /** Another member, or another account, gets a frame that knows nothing of the one before. */
  private readonly _member = computed(() => {
    const { id, authUser } = getSignOn() ?? {};
    return hasSession() && id ? `${id} ${authUser ?? ''}` : null;
  });
  /** For whom it was started. */
  private readonly _started = linkedSignal<{ member: string | null; wanted: boolean }, string | null>({
    source: () => ({ member: this._member(), wanted: this.place.wanted() !== null }),
    computation: ({ member, wanted }, before) => (wanted || before?.value === member ? member : null),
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
      if (Object.keys(wanted.data).length) this._Tell({ type: 'routeData', data: wanted.data });
      this._Tell({ type: 'location', data: wanted.address });
    });
    effect(() => {
      if (this.place.wanted() && !this._booted()) events.emit('$page:vlm:transition', true);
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
