import { Component, computed, type OnInit, signal } from '@angular/core';
import { settings } from '../core/settings';
import { userIp } from '../http/http-module';

/** A mail to our support team, who need the IP address to find the block. */
export function unblockMail(ip: string): string {
  const subject = `My Ip is blocked by too many requests. Please unblock me. My IP is ${ip}`;
  return `mailto:${settings.support}${ip && `?subject=${encodeURIComponent(subject)}`}`;
}

/** Says that the service has blocked this IP address because of too many requests. */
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

  /** If the IP address can't be found, the member can still write to support. */
  async ngOnInit(): Promise<void> {
    this._ip.set(await userIp().catch(() => ''));
  }
}
