/*
 * Turns one contact record into the texts and links for its template: phones, website, opening
 * hours and addresses. Each of the three lists is built in two steps: a computed signal adds the
 * texts to the rows, and a second one cuts the result short until the matching show-all signal is
 * set. They depend on the input, so a new record recomputes them, while the show-all signals keep
 * their values.
 */
import { Component, computed, input, output, signal } from '@angular/core';
import envelope from '@phosphor-icons/core/regular/envelope-simple.svg';
import clock from '@phosphor-icons/core/regular/clock.svg';
import globe from '@phosphor-icons/core/regular/globe.svg';
import phone from '@phosphor-icons/core/regular/phone.svg';
import pin from '@phosphor-icons/core/regular/map-pin.svg';
import type { ContactRecord } from '../../../contract/profiles.ts';
import { pageParts } from '../../shared/forms/page-parts';
import { showPhone } from '../../shared/util/phone-number';
import { BranchSearch } from './branch-search';
import { ContactMap } from './contact-map';
import { hoursText } from './opening-hours';

const mostPhones = 2;

/** Contact details. Parts without any data are left out. */
@Component({
  selector: 'contact-info',
  imports: [BranchSearch, ContactMap, pageParts],
  templateUrl: 'contact-info.html',
  styleUrl: 'contact-info.scss',
})
export class ContactInfo {
  readonly username = input.required<string>();
  readonly id = input.required<string>();
  readonly contact = input.required<ContactRecord>({ alias: 'contact-info' });
  /** The label of the button for messages. Without a label there is no button, because nobody would read them. */
  readonly action = input('');
  readonly onAction = output();
  /** The services on offer. If there are any, visitors can ask for a quote, for one service or in general. */
  readonly areas_of_service = input<readonly string[]>([]);
  readonly getQuote = output<string>();
  protected readonly aosSelected = signal('');

  protected readonly icons = { clock, envelope, globe, phone, pin };

  /**
   * The link puts +1 before the number as it is stored, so a stored number must not contain the
   * country code itself.
   */
  protected readonly phones = computed(() =>
    this.contact().phones.map(({ label, number }) => ({
      label,
      callto: `tel:+1${number}`,
      calltext: showPhone(number),
    })),
  );
  protected readonly show_all_ph = signal(false);
  /**
   * An end of undefined makes slice run to the end of the list. With three phones, two are shown
   * at first and all three once show_all_ph is true.
   */
  protected readonly shown_phones = computed(() => this.phones().slice(0, this.show_all_ph() ? undefined : mostPhones));
  protected readonly more_phones = computed(() => this.phones().length > mostPhones);

  /**
   * URL.parse gives null for a missing or malformed address instead of throwing, so both end up as
   * ''. The check of the protocol lets http: and https: through, while something like mailto: also
   * gives ''.
   */
  protected readonly website = computed(() => {
    const address = URL.parse(this.contact().url ?? '');
    return address?.protocol.startsWith('http') ? address.href : '';
  });

  protected readonly openhours = computed(() =>
    this.contact().openhours.map((row) => ({ days: row.days, text: hoursText(row) })),
  );
  protected readonly show_all_hours = signal(false);
  protected readonly shown_hours = computed(() => this.openhours().slice(0, this.show_all_hours() ? undefined : 1));

  protected readonly addresses = computed(() =>
    this.contact().addresses.map((place) => {
      // The same text is shown and searched for. It has to be encoded for the query, because a
      // character such as & in a street would otherwise end the parameter early.
      const text = `${place.street}, ${place.city}`;
      return { ...place, text, map: `https://www.google.com/maps/search/?api=1&query=${encodeURIComponent(text)}` };
    }),
  );
  protected readonly show_all_addr = signal(false);
  protected readonly shown_addresses = computed(() => this.addresses().slice(0, this.show_all_addr() ? undefined : 1));
}
