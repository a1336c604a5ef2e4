/*
 * Shows an issuer's name with a button to call and a button to log in, all taken from the
 * overlay's data. Each button depends on its own field, so with neither field only the title is
 * left.
 */
import { Component } from '@angular/core';
import phone from '@phosphor-icons/core/regular/phone.svg';
import { TouchGestures } from '../../../shared/directives/touch-gestures';
import { pageParts } from '../../../shared/forms/page-parts';
import { OverlayContent } from '../../../shared/overlay/overlay-content';
import { PhoneFormat } from '../../../shared/pipes/phone-format';

export interface IssuerContact {
  issuer: string;
  /**
   * Goes unformatted into the `tel:` address, while the visible text passes through the
   * `phoneformat` pipe.
   */
  cust_svc_phnum?: string;
  /**
   * The address behind the Login button, which opens in a new tab.
   */
  cust_svc_url?: string;
}

/** The issuer's customer support. */
@Component({
  selector: 'issuer-contact',
  imports: [pageParts, PhoneFormat, TouchGestures],
  template: `
    <div class="qf-dialog">
      <h2>{{ data().issuer }} Customer Support</h2>
      @if (data().cust_svc_phnum; as number) {
        <a class="qf-button blue-brds" [href]="'tel:' + number"><qf-icon [src]="phone" /> {{ number | phoneformat }}</a>
      }
      @if (data().cust_svc_url; as address) {
        <a class="qf-button blue-brds" zing-url target="_blank" [href]="address">Login</a>
      }
    </div>
  `,
  styles: `
    a {
      display: flex;
      margin-top: 16px;
    }
    qf-icon {
      width: 20px;
      height: 20px;
    }
  `,
})
export class NgPrdDetailsContact extends OverlayContent<IssuerContact, never> {
  protected readonly phone = phone;
}
