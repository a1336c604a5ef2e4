import { Component, computed, type OnInit, signal } from '@angular/core';
import { unblockMail } from '../display/ip-blocked';
import { userIp } from '../http/user-ip';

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
