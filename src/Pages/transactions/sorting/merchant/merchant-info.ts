/*
 * Lets members fill in and correct the contact details, address and notes of a merchant. The
 * details input gives the draft its starting values, the draft collects the edits, and Save sends
 * the differences. The details in the response go to the parent through saved. Which filled fields
 * are open for editing is tracked separately, and a merchant that is linked, or a member who may
 * not edit, makes the form fixed.
 */
import { Component, computed, inject, input, output, signal } from '@angular/core';
import type { MerchantDetails, MerchantKey } from '../../../../../contract/merchants.ts';
import { draft } from '../../../../shared/change/draft';
import { pageParts } from '../../../../shared/forms/page-parts';
import { Toast } from '../../../../shared/overlay/toast';
import { PhoneFormat } from '../../../../shared/pipes/phone-format';
import { mayEdit } from '../../../../shared/session/user-session';
import { changedFields, isSame } from '../../../../shared/util/diff';
import { phoneDigits } from '../../../../shared/util/phone-number';
import { countryOptions } from './countries';
import { MerchantSave } from './merchant-data';
import { type MerchantInput, TextAsLink, Validate } from './merchant-rules';

/** Details of a merchant, such as its website and phone number, that members can add or correct. */
@Component({
  selector: 'merchant-info',
  imports: [pageParts, PhoneFormat],
  templateUrl: 'merchant-info.html',
  styleUrl: 'merchant-info.scss',
})
export class MerchantInfoForm {
  readonly details = input.required<MerchantDetails>();
  readonly key = input.required<MerchantKey>();
  readonly saved = output<MerchantDetails>();

  protected readonly countryOptions = countryOptions;
  protected readonly TextAsLink = TextAsLink;
  protected readonly PhoneAsNumber = phoneDigits;
  /**
   * The const assertion keeps each key as a literal, so that it can serve as the name of a field
   * in MerchantInput.
   */
  protected readonly contacts = [
    { key: 'website', text: 'Website' },
    { key: 'phone', text: 'Phone' },
    { key: 'mapsUrl', text: 'Maps URL' },
  ] as const;
  protected readonly addresses = [
    { key: 'street', text: 'Street Address' },
    { key: 'city_state', text: 'City, State' },
  ] as const;

  private readonly _toast = inject(Toast);

  protected readonly input = draft({
    start: (): MerchantInput => {
      // Picks the seven editable fields by name. Everything else in the details, such as
      // merchantLinked, stays out of the draft and therefore out of what is sent.
      const { website, phone, mapsUrl, notes, street, city_state, country } = this.details();
      return { website, phone, mapsUrl, notes, street, city_state, country };
    },
    check: Validate,
    send: (input, once): Promise<MerchantDetails> => {
      // Sends only what differs from the start, with the ends trimmed. If just the phone went from
      // '' to '518 555 0110 ', the change is { phone: '518 555 0110' } and the other six fields
      // are not mentioned.
      const changes = Object.entries(changedFields(this.input.before(), input));
      return MerchantSave(this.key(), Object.fromEntries(changes.map(([key, text]) => [key, text.trim()])), once);
    },
    says: () => [`the details of ${this.details().userDisplayMerchantName}`, 'were saved'],
  });
  protected readonly has_changes = computed(() => !isSame(this.input(), this.input.before()));
  /** The fields that have a value and are being edited anyway. */
  protected readonly editing = signal<readonly string[]>([]);
  protected readonly dontRemberMerchant = signal(false);

  /**
   * Read once when the component is created. It is a plain value, so fixed recomputes when the
   * details change but not when this right does.
   */
  protected readonly may_edit = mayEdit();
  /** The details of a linked merchant are those of its company. */
  protected readonly fixed = computed(() => !this.may_edit || this.details().merchantLinked);

  protected SetInput(key: keyof MerchantInput, value: string): void {
    this.input.patch({ [key]: value });
  }

  protected EditField(key: string): void {
    // Builds a new array because a signal compares by identity; pushing to the old one would not
    // update the view.
    this.editing.update((open) => [...open, key]);
  }

  protected async Save(): Promise<void> {
    const details = await this.input.send();
    // After a failed save the open fields and the typed text stay, so that the member can try
    // again.
    if (!details) return;
    this.editing.set([]);
    this.saved.emit(details);
    void this._toast.Show('Saved');
  }
}
