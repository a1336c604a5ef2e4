import { appLocation } from '../../../shared/core/navigate';
import { type Pairs, sendPixel } from '../../../shared/pixels/pixel';
import { uniqid } from '../../../shared/util/uniqid';

/** One visit to a product's page: it is counted once, and who applies goes on under its ids. */
export class PageView {
  readonly viewId = uniqid();
  readonly clickId = uniqid();

  constructor(
    private readonly _pid: string,
    /** The view of the offer that led here: the page goes on with it. */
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
