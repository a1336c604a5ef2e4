import { Component, computed, inject, input, linkedSignal, output, signal } from '@angular/core';
import type { MerchantChange, MerchantDetails, MerchantKey } from '../../../../../contract/merchants.ts';
import { change } from '../../../../shared/change/change';
import { Busy } from '../../../../shared/directives/busy';
import { DropDown } from '../../../../shared/forms/dropdown/dropdown';
import { FieldMessage } from '../../../../shared/forms/field-message';
import { Toggle } from '../../../../shared/forms/toggles/toggle';
import { Toast } from '../../../../shared/overlay/toast';
import { PhoneFormat } from '../../../../shared/pipes/phone-format';
import { mayEdit } from '../../../../shared/session/user-session';
import { countryOptions } from './countries';
import { MerchantSave } from './merchant-data';
import { type MerchantErrors, type MerchantInput, TextAsLink, Validate } from './merchant-rules';

/** Details of a merchant, such as its website and phone number, that members can add or correct. */
@Component({
  selector: 'merchant-info',
  imports: [Busy, DropDown, FieldMessage, PhoneFormat, Toggle],
  templateUrl: 'merchant-info.html',
  styleUrl: 'merchant-info.scss',
})
export class MerchantInfoForm {
  readonly details = input.required<MerchantDetails>();
  readonly key = input.required<MerchantKey>();
  readonly saved = output<MerchantDetails>();

  protected readonly countryOptions = countryOptions;
  protected readonly TextAsLink = TextAsLink;
  protected readonly contacts = [
    { key: 'website', text: 'Website', type: 'url' },
    { key: 'phone', text: 'Phone', type: 'tel' },
    { key: 'mapsUrl', text: 'Maps URL', type: 'url' },
  ] as const;
  protected readonly addresses = [
    { key: 'street', text: 'Street Address' },
    { key: 'city_state', text: 'City, State' },
  ] as const;

  private readonly _toast = inject(Toast);

  /**
   * A change of the rating replaces the record but not these values. Comparing them keeps what the member is typing.
   */
  private readonly _known = computed(
    (): MerchantInput => {
      const { website, phone, mapsUrl, notes, street, city_state, country } = this.details();
      return { website, phone, mapsUrl, notes, street, city_state, country };
    },
    { equal: (a, b) => JSON.stringify(a) === JSON.stringify(b) },
  );
  protected readonly input = linkedSignal(() => this._known());
  /** The fields that have a value and are being edited anyway. */
  protected readonly editing = linkedSignal<MerchantInput, readonly string[]>({
    source: this._known,
    computation: () => [],
  });
  protected readonly has_changes = computed(() => JSON.stringify(this.input()) !== JSON.stringify(this._known()));
  protected readonly errors = signal<MerchantErrors>({});
  protected readonly saving = change({
    send: (data: MerchantChange, once) => MerchantSave(this.key(), data, once),
    says: () => [`the details of ${this.details().userDisplayMerchantName}`, 'were saved'],
  });
  protected readonly dontRemberMerchant = signal(false);

  protected readonly may_edit = mayEdit();
  /** The details of a linked merchant are those of its company. */
  protected readonly fixed = computed(() => !this.may_edit || this.details().merchantLinked);

  protected EditField(key: string): void {
    this.editing.update((open) => [...open, key]);
  }

  protected SetInput(key: keyof MerchantInput, value: string): void {
    this.input.update((input) => ({ ...input, [key]: value }));
    this.errors.update((errors) => ({ ...errors, [key]: undefined }));
    this.saving.clear();
  }

  protected async Save(): Promise<void> {
    const input = this.input();
    this.errors.set(Validate(input));
    if (Object.keys(this.errors()).length) return;
    const known = this._known();
    const changed = (Object.keys(input) as (keyof MerchantInput)[]).filter((key) => input[key] !== known[key]);
    const details = await this.saving.run(Object.fromEntries(changed.map((key) => [key, input[key].trim()])));
    if (!details) return;
    this.saved.emit(details);
    void this._toast.Show('Saved');
  }
}
