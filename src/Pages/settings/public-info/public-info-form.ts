import { Component, computed, inject, input, linkedSignal, type OnInit, signal } from '@angular/core';
import { form, FormField } from '@angular/forms/signals';
import { RouterLink } from '@angular/router';
import {
  type ClientType,
  clientTypes,
  longestTexts,
  membershipOf,
  type PublicAddress,
  type PublicChanges,
  type PublicChoices,
  type PublicDetails,
  type PublicLists,
  type PublicPhone,
  type PublicSettings,
  publicTexts,
  type PublicTexts,
} from '../../../../contract/public-info.ts';
import { API } from '../../../shared/api/api';
import { change } from '../../../shared/change/change';
import { ajaxUrl } from '../../../shared/core/addresses';
import { Busy } from '../../../shared/directives/busy';
import { DropDownMultiple } from '../../../shared/forms/dropdown/dropdown-multiple';
import { FieldMessage } from '../../../shared/forms/field-message';
import { TextField } from '../../../shared/forms/text-field';
import { Checkbox } from '../../../shared/forms/toggles/checkbox';
import { formValue, type FormValue } from '../../../shared/forms/form-value';
import { changedFields } from '../../../shared/util/diff';
import { focusWrong } from '../../../shared/forms/focus-wrong';
import { Toast } from '../../../shared/overlay/toast';
import { getSignOn } from '../../../shared/session/user-session';
import { askBeforeLeaving } from '../../../shared/overlay/ask-before-leaving';
import { messageForm } from '../../../shared/settings/message-form';
import { phoneDigits } from '../../../shared/util/phone-number';
import { states } from '../../../shared/util/states';
import { Validators } from '../../../shared/util/validators';
import { PickerField } from '../picker-field';
import { AvatarEditor } from './avatar-editor';
import { MembershipFields } from './membership-fields';
import {
  advice,
  type Field,
  isReservedJob,
  kindOf,
  membershipChanges,
  readRefusal,
  specialityOptions,
  typedPhone,
} from './rules';
import { UserNameEditor } from './user-name-editor';

const empty = Object.fromEntries(publicTexts.map((name) => [name, ''])) as PublicTexts;
const noPhone: PublicPhone = { label: '', number: '', ext: '' };
const noAddress: PublicAddress = { ADDR: '', CITY: '', STATE: '', ZIP: '' };

type Choices = Partial<PublicChoices & Pick<PublicLists, 'licensed_states'>>;

@Component({
  selector: 'public-info-form',
  imports: [
    AvatarEditor,
    Busy,
    Checkbox,
    DropDownMultiple,
    FieldMessage,
    FormField,
    MembershipFields,
    PickerField,
    RouterLink,
    TextField,
    UserNameEditor,
  ],
  templateUrl: 'public-info-form.html',
  styleUrl: 'public-info-form.scss',
})
export class PublicInfoForm implements OnInit {
  readonly record = input.required<PublicSettings>();

  protected readonly specialityOptions = specialityOptions;
  protected readonly clients = Object.entries(clientTypes) as [ClientType, string][];
  protected readonly states = Object.entries(states).map(([id, text]) => ({ id, text }));
  protected readonly payments = ['Fees only', 'Fees and commissions', 'Commissions only'];
  protected readonly networks = [
    ['social_instagram', 'Instagram'],
    ['social_linkedin', 'LinkedIn'],
    ['social_facebook', 'Facebook'],
    ['social_twitter', 'Twitter'],
  ] as const;

  protected readonly profile_url = `/profile/${getSignOn()?.id}i`;
  protected readonly kind = computed(() => kindOf(this.record()));
  protected readonly name = computed(() => {
    const { first_name, last_name } = this._saved_name();
    return this.record().company_name ?? `${first_name} ${last_name}`;
  });
  /** The name as it was last saved. */
  private readonly _saved_name = linkedSignal<Pick<PublicTexts, 'first_name' | 'last_name'>>(() => this.record());
  /** Advisors' contact details come from another source. */
  protected readonly has_contact = computed(() => {
    const { is_company, is_financial_advisory, is_financial_advisor } = this.record();
    return is_company && !is_financial_advisory && !is_financial_advisor;
  });

  protected readonly form = messageForm(empty);
  protected readonly choices = formValue<Choices>(() => {
    const { licensed_states = [], offer_online_banking = false, ...record } = this.record();
    const types = this.clients.map(([type]) => [type, record[type] ?? false]);
    return { licensed_states, offer_online_banking, ...Object.fromEntries(types) };
  });
  protected readonly phones = formValue(() => (this.record().phones ?? [noPhone]).map(typedPhone));
  protected readonly phone_fields = form(this.phones);
  protected readonly addresses = formValue(() => this.record().addresses ?? [noAddress]);
  protected readonly address_fields = form(this.addresses);

  protected readonly membership = formValue(() => membershipOf(this.record()));
  /** The saved terms for joining a credit union. */
  protected readonly saved_terms = linkedSignal(() => membershipOf(this.record()));

  protected readonly bio_count = computed(() => longestTexts.short_bio - this.form.input().short_bio.length);
  private readonly _saved_texts = signal(empty);
  private readonly _changes = computed((): Partial<PublicChanges> => {
    const details = (read: <T>(field: FormValue<T>) => T): Partial<PublicDetails> => ({
      ...read(this.choices),
      phones: read(this.phones).map((phone) => ({ ...phone, number: phoneDigits(phone.number) })),
      addresses: read(this.addresses),
      ...membershipChanges(read(this.membership)),
    });
    return {
      ...changedFields(this._saved_texts(), this.form.input()),
      ...changedFields(
        details((field) => field.before()),
        details((field) => field()),
      ),
    };
  });
  private readonly _now = computed(() => JSON.stringify(this._changes()));
  protected readonly changed = computed(() => this._now() !== '{}');

  private readonly _change = change({
    send: (data: Partial<PublicChanges>, once) =>
      API.fetch({ url: ajaxUrl(), data: { action: 'Settings.SavePublicInfo', ...data }, ...once }),
    says: () => ['your public profile', 'was saved'],
    reason: () => 'Error saving your settings... Please try again',
    refused: ({ data }) => this.applyServerErrors((data as { message?: string | readonly string[] }).message),
  });
  protected readonly saving = this._change.busy;
  /**
   * The lists and choices that the service refused, with their values at the time. The error disappears when a value
   * changes.
   */
  private readonly _refused = signal<Partial<Record<string, unknown>>>({});
  /** Errors that don't belong to any field of this form. */
  protected readonly serverErrors = signal<readonly string[]>([]);
  private readonly _tried = signal(false);
  protected readonly wrong_location = signal('');
  private readonly _invalid = computed(
    () =>
      this.form.fields().invalid() ||
      this.wrong_location() !== '' ||
      Object.keys(this._refused()).some((name) => this.Problem(name)),
  );
  protected readonly has_invalid = computed(() => this._tried() && this._invalid());

  private readonly _toast = inject(Toast);
  private readonly _focus = focusWrong();

  constructor() {
    askBeforeLeaving({ now: this._now, saved: () => '{}', is_saving: this.saving });
  }

  ngOnInit(): void {
    const record = this.record();
    this._saved_texts.set(Object.fromEntries(publicTexts.map((name) => [name, record[name]])) as PublicTexts);
    this.form.input.set(this._saved_texts());
  }

  protected Set(changes: Partial<PublicTexts>): void {
    this.form.input.update((texts) => ({ ...texts, ...changes }));
  }

  protected Choose(changes: Choices): void {
    this.choices.update((choices) => ({ ...choices, ...changes }));
  }

  protected ChooseClient(type: ClientType, on: boolean): void {
    this.Choose({ [type]: on });
  }

  protected addPhone(): void {
    this.phones.update((phones) => [...phones, noPhone]);
  }

  protected addAddress(): void {
    this.addresses.update((addresses) => [...addresses, noAddress]);
  }

  /** Removes an entry. The last one is replaced by an empty entry. */
  protected Remove(list: 'phones' | 'addresses', index: number): void {
    const without = <T>(rows: readonly T[], none: T): T[] => {
      const left = rows.filter((_, i) => i !== index);
      return left.length ? left : [none];
    };
    if (list === 'phones') this.phones.update((rows) => without(rows, noPhone));
    else this.addresses.update((rows) => without(rows, noAddress));
  }

  /** The error for a list or a choice, until its value changes. */
  protected readonly Problem = (name: string): string => {
    return name in this._refused() && this._refused()[name] === this._Details()[name]
      ? (advice[name as Field] ?? 'Please choose something else.')
      : '';
  };

  protected async Save(): Promise<void> {
    if (this.saving()) return;
    this._tried.set(true);
    if (this._invalid()) return;
    this.form.input.update((texts) => ({ ...texts, email: texts.email.trim() }));
    const { email, job } = this.form.input();
    const tooLong = (field: keyof typeof longestTexts): string =>
      this.form.input()[field].length > longestTexts[field]
        ? `Please use at most ${longestTexts[field].toLocaleString('en-US')} characters.`
        : '';
    const wrong = this.form.tell({
      job: isReservedJob(job) ? advice.job : '',
      short_bio: tooLong('short_bio'),
      bio: tooLong('bio'),
      email: email && !Validators.email.test(email) ? advice.email : '',
    });
    if (wrong) return;

    this.serverErrors.set([]);
    const [texts, edited] = [this.form.input(), this.membership()];
    const lists = [this.choices, this.phones, this.addresses, this.membership];
    const sent = lists.map((list) => list());
    if (!(await this._change.run(this._changes()))) return;
    this._saved_texts.set(texts);
    this._saved_name.set(texts);
    lists.forEach((list, i) => list() === sent[i] && list.saved());
    if (edited.cu_anyone === 'Y') this.saved_terms.set(edited);
    this._tried.set(false);
    void this._toast.Show('Your changes were saved.');
  }

  /** Shows the errors from the service. A list contains the names of the refused fields. */
  private applyServerErrors(message?: string | readonly string[]): boolean {
    if (!message || typeof message === 'string') return false;
    const { fields, others } = readRefusal(message);
    this.serverErrors.set(others);
    const details = this._Details();
    this._refused.set(
      Object.fromEntries(fields.filter((name) => name in details).map((name) => [name, details[name]])),
    );
    const errors = fields.map((name) => [
      name,
      advice[name] ?? 'This has words that we can’t publish. Please rephrase it.',
    ]);
    const is_text = this.form.refuse(Object.fromEntries(errors) as Partial<PublicTexts>);
    if (!is_text && this.form.mayMoveFocus()) this._focus();
    return true;
  }

  private _Details(): Record<string, unknown> {
    return { ...this.choices(), ...this.membership(), phones: this.phones(), addresses: this.addresses() };
  }
}
