import { appLocation } from '../../../shared/core/navigate';
import { type Pairs, sendPixel } from '../../../shared/pixels/pixel';
import { uniqid } from '../../../shared/util/uniqid';

/** One visit to a product's page. It is counted once, and an application from the page carries its ids. */
export class PageView {
  readonly viewId = uniqid();
  readonly clickId = uniqid();

  constructor(
    private readonly _pid: string,
    /** The view of the offer that led here. The page is counted as a part of that view. */
    private readonly _referrer?: string,
  ) {}

  private _Pairs(): Pairs {
    return {
      adview_id: this._referrer ?? this.viewId,
      adview_pid: this._pid,
      adview_page: appLocation().pathname,
      ...(this._referrer && { adview_original: 0 }),
    };
  }

  Seen(): void {
    void sendPixel(this._Pairs());
  }

  Applied(): void {
    void sendPixel({ ...this._Pairs(), adview_click: this.clickId });
  }
}
