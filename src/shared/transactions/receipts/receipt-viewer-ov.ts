/*
 * Shows one receipt picture in a dialog, with a placeholder until it can be seen. `ngOnInit` sets
 * the address, which puts the image into the page, still hidden. The load event of the image then
 * reveals it, and its error event replaces it with a message.
 */
import { Component, inject, type OnInit, signal } from '@angular/core';
import { TransactionsService } from '../../money/transactions-service';
import { OverlayContent } from '../../overlay/overlay-content';

/** Shows a receipt in the full width. Long receipts scroll. */
@Component({
  selector: 'receipt-viewer-ov',
  template: `
    <div class="qf-dialog" [attr.aria-busy]="imageLoading() && !imageLoadError()">
      @if (imageLoadError()) {
        <p role="alert">This receipt couldn't be loaded.</p>
      } @else {
        @if (imageLoading()) {
          <span class="qf-skeleton"></span>
        }
        @if (imageUrl(); as url) {
          <img
            [src]="url"
            [alt]="data().name || 'Receipt'"
            [hidden]="imageLoading()"
            (load)="imageLoading.set(false)"
            (error)="imageLoadError.set(true)"
          />
        }
      }
      <div class="qf-dialog-actions">
        <button class="qf-button" type="button" (click)="closeDialog?.()">Close</button>
      </div>
    </div>
  `,
  styles: `
    img {
      display: block;
      width: 100%;
    }
    img[hidden] {
      display: none;
    }
    .qf-skeleton {
      width: 100%;
      height: 60vh;
    }
    p {
      margin: 0;
    }
  `,
})
export class ReceiptViewerOv extends OverlayContent<{ url: string; name: string }> implements OnInit {
  private readonly _service = inject(TransactionsService);
  /**
   * Empty until the address is known. The template creates no image before that, so neither of its
   * events can come early.
   */
  protected readonly imageUrl = signal('');
  /**
   * Stays true after an error, which is why `aria-busy` looks at both signals.
   */
  protected readonly imageLoading = signal(true);
  protected readonly imageLoadError = signal(false);

  async ngOnInit(): Promise<void> {
    const { url } = this.data();
    // A data address already contains the picture, so only other addresses are resolved by the
    // service.
    this.imageUrl.set(url.startsWith('data:') ? url : await this._service.GetReceiptViewUrl(url));
  }
}
