/*
 * Offers four ways to share a page and a button that copies its link. The addresses arrive
 * ready-made in the dialog's data, and `ways` pairs them with names and icons. Copying ends in one
 * of two signals: success swaps the content for a confirmation, while failure keeps everything in
 * place and adds a message.
 */
import { Component, computed, signal } from '@angular/core';
import email from '@phosphor-icons/core/regular/envelope-simple.svg';
import facebook from '@phosphor-icons/core/regular/facebook-logo.svg';
import linkedin from '@phosphor-icons/core/regular/linkedin-logo.svg';
import twitter from '@phosphor-icons/core/regular/twitter-logo.svg';
import { pageParts } from '../../../shared/forms/page-parts';
import { OverlayContent } from '../../../shared/overlay/overlay-content';
import { copy } from '../../../shared/share/copy-text';
import type { ShareLinks } from './share-links';

/**
 * Focusing the text field selects the whole link, which helps a reader who has to copy it by hand.
 */
@Component({
  selector: 'share-dialog',
  imports: [pageParts],
  template: `
    <div class="qf-dialog">
      @if (link_copied()) {
        <h2 role="status">Link copied to clipboard.</h2>
        <div class="qf-dialog-actions">
          <button class="qf-button" type="button" (click)="closeDialog?.()">Close</button>
        </div>
      } @else {
        <h2>Share</h2>
        <div class="ways">
          @for (way of ways(); track way.name) {
            <a target="_blank" rel="noopener" [href]="way.link">
              <qf-icon class="qf-tile" [src]="way.icon" />
              {{ way.name }}
            </a>
          }
        </div>
        <field-frame for="share-link" label="Link">
          <textarea #field id="share-link" readonly rows="2" [value]="data().link" (focus)="field.select()"></textarea>
        </field-frame>
        @if (failed()) {
          <field-message role="alert" text="We couldn't copy the link. Please select it and copy it yourself." />
        }
        <div class="qf-dialog-actions">
          <button class="qf-button" type="button" (click)="CopyLink()">COPY</button>
        </div>
      }
    </div>
  `,
  styles: `
    .ways {
      display: grid;
      grid-template-columns: repeat(4, 1fr);
      gap: var(--qf-2);
      margin: 20px 0;
    }
    a {
      display: grid;
      justify-items: center;
      gap: 6px;
      min-height: var(--qf-touch);
      color: inherit;
      font-size: 0.8125rem;
      font-weight: 560;
      text-decoration: none;
    }
    qf-icon {
      width: 28px;
      height: 28px;
    }
  `,
})
export class ShareDialog extends OverlayContent<ShareLinks> {
  /**
   * Once true, the links, the field and the copy button give way to the confirmation.
   */
  protected readonly link_copied = signal(false);
  protected readonly failed = signal(false);
  /**
   * `name` is the visible label and also the key of the loop, so names must differ. `email` is
   * renamed here because the icon already has that name.
   */
  protected readonly ways = computed(() => {
    const { fb, tw, lnk, email: mail } = this.data();
    return [
      { name: 'Facebook', link: fb, icon: facebook },
      { name: 'Twitter', link: tw, icon: twitter },
      { name: 'LinkedIn', link: lnk, icon: linkedin },
      { name: 'Email', link: mail, icon: email },
    ];
  });

  protected async CopyLink(): Promise<void> {
    // Both outcomes become a boolean, so a rejected copy leads to the message and not to an
    // unhandled rejection. Only a rejection counts as failure; whatever `copy` resolves with is
    // ignored.
    const copied = await copy(this.data().link).then(
      () => true,
      () => false,
    );
    // Both signals are set after each attempt, so a successful retry also clears the earlier
    // failure.
    this.link_copied.set(copied);
    this.failed.set(!copied);
  }
}
