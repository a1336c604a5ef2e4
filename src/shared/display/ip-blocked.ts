import { Component, computed, input, type OnInit, signal } from '@angular/core';
import { settings } from '../core/settings';
import { userIp } from '../http/user-ip';

/** A mail to our support team, who need the IP address to find the block. */
export function unblockMail(ip: string): string {
  const subject = `My IP is blocked by too many requests. Please unblock me. My IP is ${ip}`;
  return `mailto:${settings.support}${ip && `?subject=${encodeURIComponent(subject)}`}`;
}

/** Says whom to ask for help, and shows the address by which they can find the block. */
@Component({
  selector: 'ip-blocked',
  template: `
    <p>To unblock, please <a class="qf-link plain" [href]="mail()">email us</a> so that we can help you.</p>
    <p class="qf-support" role="status" [attr.aria-busy]="ip() === null">
      IP Address: {{ ip() === null ? '…' : ip() || '--' }}
      @if (rayid()) {
        <br />Ray ID: {{ rayid() }}
      }
    </p>
  `,
  styles: `
    p {
      margin: 12px 0 0;
      color: var(--qf-muted);
    }
  `,
})
export class IpBlocked implements OnInit {
  readonly rayid = input<string>();

  /** null until the address is known, empty if it can't be found. */
  protected readonly ip = signal<string | null>(null);
  protected readonly mail = computed(() => unblockMail(this.ip() ?? ''));

  async ngOnInit(): Promise<void> {
    this.ip.set(await userIp().catch(() => ''));
  }
}
