/*
 * Offers an article to social networks, by email or as a copied link. The title and link come from
 * the opener through `data()`; the network buttons build an address with `share()` and open it in
 * a small window, while the email address is computed from the same data. Copying is the one
 * action that changes the dialog: once it succeeds, `link_copied` replaces the choices with a
 * confirmation.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { TouchGestures } from '../directives/touch-gestures';
import { OverlayContent } from '../overlay/overlay-content';
import { copyText } from './copy-text';
import { Toast } from '../overlay/toast';
import { emailLink, networks } from './share-links';

/**
 * Also what `shareLink` takes, which tries the phone's own menu with it before it opens this
 * dialog.
 */
export interface Shared {
  title: string;
  /** The complete address. */
  link: string;
}

/** Ways to share an article, for devices without a sharing menu of their own. */
@Component({
  selector: 'edu-share-dialog',
  imports: [TouchGestures],
  template: `
    <div class="qf-dialog">
      @if (link_copied()) {
        <h2>Link copied</h2>
        <p class="qf-muted">You can paste it wherever you like.</p>
        <div class="qf-dialog-actions">
          <button class="qf-button" type="button" (click)="closeDialog?.()">Close</button>
        </div>
      } @else {
        <h2>Share</h2>
        <p class="qf-muted">{{ data().title }}</p>
        <div class="networks">
          @for (network of networks; track network.name) {
            <button
              class="qf-button blue-brds"
              type="button"
              (click)="OpenUrl(network.share(data().link, data().title))"
            >
              {{ network.name }}
            </button>
          }
          <a class="qf-button blue-brds" zing-url [href]="email()">Email</a>
        </div>
        <div class="qf-dialog-actions">
          <button class="qf-button" type="button" (click)="CopyUrl()">Copy Link</button>
        </div>
      }
    </div>
  `,
  styles: `
    p {
      margin: 8px 0 0;
    }
    .networks {
      display: grid;
      grid-template-columns: 1fr 1fr;
      gap: 10px;
      margin-top: 20px;
    }
    a {
      display: grid;
      place-content: center;
      text-decoration: none;
    }
  `,
})
export class EduShareDialog extends OverlayContent<Shared> {
  protected readonly networks = networks;
  /**
   * Size of the popup in pixels. `OpenUrl` uses both numbers twice, for the size and for the
   * position, so they can be changed here alone.
   */
  protected readonly width = 575;
  protected readonly height = 400;
  protected readonly link_copied = signal(false);
  private readonly _toast = inject(Toast);
  protected readonly email = computed(() => emailLink(this.data().title, this.data().link));

  protected async CopyUrl(): Promise<void> {
    // `copyText` doesn't reject when copying fails: it shows a toast and returns false. The
    // choices then stay on screen for another try.
    if (await copyText(this.data().link, this._toast)) this.link_copied.set(true);
  }

  protected OpenUrl(link: string): void {
    // Half of the space left over on each axis. A page area of 1275 by 1000 gives left (1275 -
    // 575) / 2 = 350 and top (1000 - 400) / 2 = 300.
    const [left, top] = [(innerWidth - this.width) / 2, (innerHeight - this.height) / 2];
    window.open(link, 'qfpopup', `status=1,width=${this.width},height=${this.height},top=${top},left=${left}`);
  }
}
