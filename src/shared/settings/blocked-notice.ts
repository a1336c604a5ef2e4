import { Component, computed, type OnInit, signal } from '@angular/core';
import { settings } from '../core/settings';
import { userIp } from '../http/http-module';

/** Asks our support, who find the block by the address. */
export function unblockMail(ip: string): string {
  const subject = `My Ip is blocked by too many requests. Please unblock me. My IP is ${ip}`;
  return `mailto:${settings.support}${ip && `?subject=${encodeURIComponent(subject)}`}`;
}

/** The service takes no more requests from where this member is. */
@Component({
  selector: 'blocked-notice',
  template: `
    <p class="qf-banner bad" role="alert">
      <span>
        Due to too many requests from your IP address, you have been blocked. If you think this is an error, please
        <a [href]="address()">email us</a> so that we can help you.
      </span>
    </p>
  `,
  styles: `
    p {
      margin: 0;
    }
  `,
})
export class BlockedNotice implements OnInit {
  private readonly _ip = signal('');
  protected readonly address = computed(() => unblockMail(this._ip()));

  /** With the address our support finds the block; without it the member can still write. */
  async ngOnInit(): Promise<void> {
    this._ip.set(await userIp().catch(() => ''));
  }
}
