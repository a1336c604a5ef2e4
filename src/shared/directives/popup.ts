import { DestroyRef, inject, Injector, signal } from '@angular/core';
import { whenQuiet } from '../util/when-quiet';
import type { OpenPopup, PopupContent, PopupOptions } from './open-popup';

// Where popups are made of is loaded after the first paint, so that a page can have some and stay small.
const load = () => import('./open-popup');
let asked = false;

/** What opens beside an element: tips, short lists, pickers. Its owner makes one, has one open at a time, and takes it along. */
export class Popup {
  readonly opened = signal(false);

  private readonly _injector = inject(Injector);
  private _open?: OpenPopup;
  /** Counts the openings: code that comes late opens nothing. */
  private _turn = 0;

  constructor() {
    if (!asked) whenQuiet(load);
    asked = true;
    inject(DestroyRef).onDestroy(() => void this.Close());
  }

  /** A component gets `data` as its input and `closeDialog`, as in a modal host. The answer is its result, or null. */
  async Open(anchor: Element, content: PopupContent, options: PopupOptions = {}) {
    const closed = this.Close();
    // Counted from here on: whoever closes it before it is there wants none.
    const turn = this._turn;
    await closed;
    const { openPopup } = await load();
    if (turn !== this._turn || !anchor.isConnected) return null;
    const open = (this._open = openPopup(this._injector, anchor, content, options));
    this.opened.set(true);
    const result = await open.closed;
    if (this._open === open) {
      this._open = undefined;
      this.opened.set(false);
    }
    return result;
  }

  async Close(result?: unknown): Promise<void> {
    this._turn += 1;
    this._open?.close(result);
    await this._open?.closed;
  }

  GetActiveComponent<T>(): T | undefined {
    return this._open?.component as T | undefined;
  }

  /** The box itself, for what counts as inside. */
  get element(): HTMLElement | undefined {
    return this._open?.element;
  }
}
