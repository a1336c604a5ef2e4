/*
 * Shows the cardholder's name and billing address and lets a member pick another known address or
 * none. The choice lives in `contact`, a two-way binding shared with the parent. The button below
 * toggles it: it clears a chosen address, or goes back to the first of `contacts`. With a single
 * address there is plain text instead of a dropdown, and with none the component shows nothing
 * unless the parent sets `contact`.
 */
import { Component, computed, input, model } from '@angular/core';
import type { BillingDetails } from '../../../../contract/checkout.ts';
import { pageParts } from '../../../shared/forms/page-parts';

/**
 * An empty second line is dropped, so no comma is left at the end.
 */
const street = ({ line1, line2 }: BillingDetails): string => [line1, line2].filter(Boolean).join(', ');
const town = ({ city, state, postalCode }: BillingDetails): string => `${city}, ${state} ${postalCode}`;
const address = (contact: BillingDetails): string => `${street(contact)}, ${town(contact)}`;

/**
 * The billing address of a new card. Members with several addresses choose one. Those who have moved choose none, and
 * the card's form asks for it.
 */
@Component({
  selector: 'billing-address',
  imports: [pageParts],
  template: `
    @if (contact(); as chosen) {
      <div>
        <div class="qf-label">Cardholder name</div>
        {{ chosen.name }}
      </div>
      <div>
        <div class="qf-label" id="billing-address">Billing address</div>
        @if (contacts().length > 1) {
          <ng-dropdown
            labelledby="billing-address"
            [items]="addresses_text()"
            [value]="address(chosen)"
            [disabled]="submitting()"
            (selected)="contact.set(contacts()[$event.index])"
          />
        } @else {
          {{ street(chosen) }}
          <br />
          {{ town(chosen) }}
        }
      </div>
    }
    @if (contacts()[0]; as known) {
      <button
        class="qf-link"
        type="button"
        [disabled]="submitting()"
        (click)="contact.set(contact() ? undefined : known)"
      >
        {{ contact() ? 'Use another address' : 'Use ' + street(known) }}
      </button>
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--qf-4);
    }
    .qf-link {
      justify-self: start;
    }
  `,
})
export class BillingAddress {
  readonly contacts = input.required<readonly BillingDetails[]>();
  /**
   * Undefined means that none of the known addresses is used.
   */
  readonly contact = model<BillingDetails>();
  readonly submitting = input(false);

  /**
   * Templates reach only members of the class, so the functions are repeated here.
   */
  protected readonly street = street;
  protected readonly town = town;
  protected readonly address = address;
  /**
   * Must keep the order of `contacts`, because the dropdown reports an index that is looked up
   * there.
   */
  protected readonly addresses_text = computed(() => this.contacts().map(address));
}
