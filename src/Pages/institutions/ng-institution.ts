import { Component, computed, input, linkedSignal } from '@angular/core';
import award from '@phosphor-icons/core/regular/medal.svg';
import caret from '@phosphor-icons/core/regular/caret-down.svg';
import chat from '@phosphor-icons/core/regular/chat-circle-dots.svg';
import globe from '@phosphor-icons/core/regular/globe-simple.svg';
import phone from '@phosphor-icons/core/regular/phone.svg';
import pin from '@phosphor-icons/core/regular/map-pin.svg';
import quote from '@phosphor-icons/core/regular/receipt.svg';
import type { InstitutionRecord } from '../../../contract/institutions.ts';
import { addressKind } from '../../shared/core/address-kind';
import { baseUrl } from '../../shared/core/addresses';
import { TouchGestures } from '../../shared/directives/touch-gestures';
import { Avatar } from '../../shared/display/avatar';
import { pageParts } from '../../shared/forms/page-parts';
import { ngRating } from '../../shared/reviews/rating-box';
import { dialogHost } from '../../shared/overlay/modal-dialog';
import { AdPixelViewDirective } from '../../shared/pixels/ad-pixel-view';
import { counted } from '../../shared/util/numbers';
import { numberToPhone } from '../../shared/util/texts';
import { NamedLinks } from './named-links';

/** An institution or professional in a directory, with ways to contact them. */
@Component({
  selector: 'ng-institution',
  imports: [AdPixelViewDirective, Avatar, NamedLinks, ngRating, pageParts, TouchGestures],
  templateUrl: 'ng-institution.html',
  styleUrl: 'ng-institution.scss',
})
export class ngInstitution {
  readonly record = input.required<InstitutionRecord>();
  /** Whether the address shown is that of the closest branch. */
  readonly shows_branches = input(false);

  protected readonly icons = { award, caret, chat, globe, phone, pin, quote };
  /** Whether the full description and all services are visible. */
  protected readonly more = linkedSignal({ source: computed(() => this.record().id), computation: () => false });

  /** null if the app has no page for this profile. */
  protected readonly profile = computed(() => {
    const address = `/profile/${this.record().inst_slug}`;
    return addressKind(address) === 'page' ? address : null;
  });
  protected readonly answers = computed(() => counted(this.record().answers, 'Answer'));
  protected readonly place = computed(() => {
    const { address, address_detail, address_branch_details } = this.record();
    return this.shows_branches() ? (address_branch_details ?? address_detail ?? address) : address;
  });
  protected readonly phone_text = computed(() => numberToPhone(this.record().phone ?? ''));
  protected readonly quote_url = computed(() => {
    const { id, quotes } = this.record();
    return quotes && `${baseUrl()}/r/?id=${id}i&ci=${id}ci`;
  });
  protected readonly details = computed(() => {
    const { specialities, policies = [], branches = [], products = [], type } = this.record();
    return [
      { label: type === 'bk' || type === 'cu' ? 'Services' : 'Specialities', list: specialities },
      { label: 'Policies', list: policies },
      { label: 'Branches', list: branches.map((name) => ({ name })) },
      { label: 'Products', list: products },
    ].filter(({ list }) => list.length);
  });

  /** Professionals read messages that are sent from here, companies don't. */
  protected readonly reads_messages = computed(() => Boolean(this.record().title));
  private readonly _dialog = dialogHost();

  protected async message(): Promise<void> {
    const { ngSendMessagePopup } = await import('../../shared/share/send-message-popup');
    const { id, name } = this.record();
    this._dialog.Open(ngSendMessagePopup, { id: String(id), name });
  }

  protected showMore(more: boolean): void {
    this.more.set(more);
  }
}
