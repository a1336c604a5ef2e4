import { booleanAttribute, Component, DestroyRef, inject, Injector, input, signal, type Type } from '@angular/core';
import { Subject } from 'rxjs';
import { events } from '../core/events';
import { returnFocus } from '../page/return-focus';
import { isMobile767 } from '../util/platform';
import { afterPaint, whenQuiet } from '../util/when-quiet';
import type { DialogOptions, OpenDialog } from './open-dialog';
import type { OverlayContent } from './overlay-content';

// The code for dialogs loads after the first paint, so that pages with dialogs stay small.
const load = () => import('./open-dialog');

/** The app's scroll container. */
export const AppContainer = (): HTMLElement | null => document.getElementById('scroller');

let locks = 0;
let full_screen = 0;
const waiting = new Set<() => void>();

/** Counts the locks of all hosts. The page can scroll again when the last overlay closes. */
function lockScroll(on: boolean): void {
  locks = Math.max(0, locks + (on ? 1 : -1));
  AppContainer()?.classList.toggle('locked', locks > 0);
  if (locks) return;
  for (const work of waiting) work();
  waiting.clear();
}

/** Whether an overlay is open above the page. */
export const isCovered = (): boolean => locks > 0;

/** Does the work now, or once the last overlay has closed. */
export function whenUncovered(work: () => void): void {
  if (isCovered()) waiting.add(work);
  else work();
}

export function clearAllBodyScrollLocks(): void {
  locks = 0;
  AppContainer()?.classList.remove('locked');
}

/** Hides the bars and headers when the first full-screen overlay opens, and shows them again after the last. */
function fillScreen(on: boolean, keeps_header: boolean): void {
  full_screen = Math.max(0, full_screen + (on ? 1 : -1));
  if (full_screen !== (on ? 1 : 0)) return;
  events.emit('$native:modal-full', on ? 'open' : 'close');
  if (on || !keeps_header) events.emit('header:visibility', !on, true);
}

/**
 * A button in a header can't get the focus back while a full-screen overlay still hides the header, so it gets it once
 * the header is painted again.
 */
async function returnFocusTo(opener: Element | null): Promise<void> {
  await afterPaint();
  returnFocus(opener);
}

/** Opens overlays from a page, one at a time. When the page closes, its overlay closes too. */
@Component({ selector: 'modal-dialog', template: '', host: { hidden: '' } })
export class ngModalDialog {
  readonly fullscreenmode = input(false, { alias: 'fullscreen', transform: booleanAttribute });
  readonly fullInMobile = input(false, { alias: 'mobile-full', transform: booleanAttribute });
  readonly classes = input('');
  readonly disable_header_unhide_event = input(false, {
    alias: 'disable-header-unhide-event',
    transform: booleanAttribute,
  });

  /** Emits the result each time an overlay closes; null if there is none. */
  readonly onClose = new Subject<unknown>();
  readonly opened = signal(false);

  private readonly _injector = inject(Injector);
  private _open?: OpenDialog<unknown>;
  /** Counts the openings. If another overlay is opened while the code loads, the older one is dropped. */
  private _turn = 0;

  constructor() {
    whenQuiet(load);
    inject(DestroyRef).onDestroy(() => {
      // Equals no turn: nothing opens any more, not even an overlay whose code arrives after the member has left.
      this._turn = NaN;
      if (this._End()) this.onClose.next(null);
      this.onClose.complete();
    });
  }

  /** Opens an overlay once its code has loaded. An open one is closed first. */
  Open<D, R>(component: Type<OverlayContent<D, R>>, data?: D, options: DialogOptions = {}): this {
    void this._Show(component, (data ?? {}) as D, options);
    return this;
  }

  /** Opens an overlay and waits for its result. */
  async Ask<D, R>(component: Type<OverlayContent<D, R>>, data?: D, options: DialogOptions = {}): Promise<R | null> {
    return this._Show(component, (data ?? {}) as D, options);
  }

  async Close(result?: unknown): Promise<void> {
    this._open?.close(result);
    await this._open?.closed;
  }

  GetActiveComponent<T>(): T | undefined {
    return this._open?.component as T | undefined;
  }

  private async _Show<D, R>(component: Type<OverlayContent<D, R>>, data: D, options: DialogOptions): Promise<R | null> {
    const turn = (this._turn += 1);
    await this.Close();
    const { openDialog } = await load();
    if (turn !== this._turn) return null;
    const opener = options.return_focus_to ?? document.activeElement;

    const fullscreen = options.fullscreen ?? (this.fullscreenmode() || (this.fullInMobile() && isMobile767()));
    const classes = `${this.classes()} ${options.classes ?? ''}`.trim() || undefined;
    const cover = (on: boolean): void => {
      lockScroll(on);
      if (fullscreen) fillScreen(on, !on && this.disable_header_unhide_event());
    };
    const open = openDialog(this._injector, component, data, { ...options, classes, fullscreen }, cover);
    this._open = open as OpenDialog<unknown>;
    this.opened.set(true);
    events.emit('$app:modal-opened', open.component);
    options.opened?.(open.component);

    await open.closed;
    if (fullscreen) void returnFocusTo(opener);
    if (this._open === open) this._End();
    const result = await open.result;
    this.onClose.next(result);
    return result;
  }

  /** Closes the overlay. Returns whether one was open. */
  private _End(): boolean {
    const open = this._open;
    if (!open) return false;
    this._open = undefined;
    this.opened.set(false);
    events.emit('$app:modal-closing', open.component);
    open.close();
    return true;
  }
}

/**
 * The place where a component opens its overlays, which close with it. To be called while the component is created:
 *
 *     private readonly _dialog = dialogHost();
 */
export const dialogHost = (): ngModalDialog => new ngModalDialog();
