/*
 * Edits a member's public profile and saves only what differs from the last saved state. The
 * record is turned into a draft by inputOf, and recordOf turns both the saved and the typed draft
 * back into the saving format, where they are compared. Saving first settles a user name that is
 * still being typed, then sends the changes. A refusal is split into field names, which are
 * remembered with the refused values and shown as advice, and other messages, which are listed for
 * the whole form.
 */
import { Component, computed, inject, input, signal, viewChild } from '@angular/core';
import {
  type ClientType,
  clientTypes,
  longestTexts,
  type PublicChanges,
  type PublicSettings,
} from '../../../../contract/public-info.ts';
import { API } from '../../../shared/api/api';
import { draft, type Messages } from '../../../shared/change/draft';
import { ajaxUrl } from '../../../shared/core/addresses';
import { DropDownMultiple } from '../../../shared/forms/dropdown/dropdown-multiple';
import { pageParts } from '../../../shared/forms/page-parts';
import { Toast } from '../../../shared/overlay/toast';
import { getSignOn } from '../../../shared/session/user-session';
import { changedFields, isSame } from '../../../shared/util/diff';
import { states } from '../../../shared/util/states';
import { AvatarEditor } from './avatar-editor';
import { MembershipFields } from './membership-fields';
import {
  adviceFor,
  errorsOf,
  inputOf,
  kindOf,
  noAddress,
  noPhone,
  type PublicInput,
  readRefusal,
  recordOf,
  specialityOptions,
} from './rules';
import { UserNameEditor } from './user-name-editor';

@Component({
  selector: 'public-info-form',
  imports: [AvatarEditor, DropDownMultiple, MembershipFields, pageParts, UserNameEditor],
  templateUrl: 'public-info-form.html',
  styleUrl: 'public-info-form.scss',
})
export class PublicInfoForm {
  readonly record = input.required<PublicSettings>();

  /**
   * Runs parallel to the list below: an option's text and its stored value share the same index.
   */
  protected readonly specialityOptions = specialityOptions;
  /** The first one is stored as an empty text. */
  protected readonly specialties = specialityOptions.with(0, '');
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
  /** Advisors' contact details come from another source. */
  protected readonly has_contact = computed(() => {
    const { is_company, is_financial_advisory, is_financial_advisor } = this.record();
    return is_company && !is_financial_advisory && !is_financial_advisor;
  });

  /** What is wrong with a typed location that isn't on the list yet. */
  protected readonly wrong_location = signal('');
  /** What the service has refused. Each of these fields has to change before the next try. */
  private readonly _refused = signal<readonly [name: keyof PublicInput, value: unknown][]>([]);
  /** Errors that don't belong to any field of this form. */
  protected readonly serverErrors = signal<readonly string[]>([]);

  protected readonly form = draft({
    start: () => inputOf(this.record()),
    check: (typed): Messages<PublicInput> => {
      // A refusal counts only while the field still holds the refused value. Editing the field
      // lifts it, and typing the same value again brings it back.
      const refused = this._refused().filter(([name, value]) => isSame(value, typed[name]));
      const advice = Object.fromEntries(refused.map(([name]) => [name, adviceFor(name)]));
      // Later entries win, so the advice for a refused field replaces the message of the local
      // check, even an empty one.
      const errors = { ...errorsOf(typed), locationsTags: this.wrong_location(), ...advice };
      const is_wrong = Object.values(errors).some(Boolean);
      return { ...errors, form: is_wrong ? 'Failed to save. You have invalid fields.' : '' };
    },
    send: (_, once): Promise<object> => {
      // Messages from an earlier try must not remain while a new one is running.
      this.serverErrors.set([]);
      return API.fetch({ url: ajaxUrl(), data: { action: 'Settings.SavePublicInfo', ...this._changes() }, ...once });
    },
    says: () => ['your public profile', 'was saved'],
    reason: () => 'Error saving your settings... Please try again',
    refused: ({ data }) => this.applyServerErrors((data as { message?: string | readonly string[] }).message),
  });
  /**
   * Both sides go through recordOf, so differences that it removes don't count: a space typed
   * after the email address is no change and isn't sent.
   */
  private readonly _changes = computed((): Partial<PublicChanges> =>
    changedFields(recordOf(this.form.before()), recordOf(this.form())),
  );
  protected readonly changed = computed(() => Object.keys(this._changes()).length > 0);
  protected readonly longest = longestTexts;
  /** As it was last saved. */
  protected readonly name = computed(() => {
    // Taken from the saved draft and not from the typed one, so the name doesn't change with each
    // key. A company name takes precedence unless it is null or undefined.
    const { first_name, last_name } = this.form.before();
    return this.record().company_name ?? `${first_name} ${last_name}`;
  });
  /** A new user name is being checked, and the rest will be saved after it. */
  protected readonly finishing = signal(false);

  private readonly _toast = inject(Toast);
  private readonly _user_name = viewChild.required(UserNameEditor);

  protected addPhone(): void {
    // Sets a new array instead of pushing to the old one, which the draft still holds.
    this.form.patch({ phones: [...this.form().phones, noPhone] });
  }

  protected addAddress(): void {
    this.form.patch({ addresses: [...this.form().addresses, noAddress] });
  }

  /** Removes an entry. The last one is replaced by an empty entry. */
  protected Remove(list: 'phones' | 'addresses', index: number): void {
    // A copy without the entry; the array in the draft stays as it is. Removing index 0 of a
    // single phone leaves nothing, so one blank phone takes its place.
    const left = this.form()[list].toSpliced(index, 1);
    const none = list === 'phones' ? noPhone : noAddress;
    this.form.patch({ [list]: left.length ? left : [none] });
  }

  protected async Save(): Promise<void> {
    // Covers only the check of the user name. It is reset even if that check throws, so the form
    // can't stay in this state.
    this.finishing.set(true);
    const is_finished = await this._user_name()
      .Finish()
      .finally(() => this.finishing.set(false));
    // Nothing is sent if the user name can't be used: the member has to correct or cancel it
    // first. The toast needs both steps to succeed.
    if (is_finished && (await this.form.send())) void this._toast.Show('Your changes were saved.');
  }

  /** Shows the errors from the service. A list contains the names of the refused fields. */
  private applyServerErrors(message?: string | readonly string[]): Messages<PublicInput> | true {
    // Without a list there is nothing to assign to a field, so no advice is returned and the
    // earlier refusals stay as they are.
    if (!message || typeof message === 'string') return {};
    const { fields, others } = readRefusal(message);
    this.serverErrors.set(others);
    const typed = this.form();
    // The value is stored with the name so that the check of the draft can tell whether the member
    // has changed it since.
    this._refused.set(fields.map((name) => [name, typed[name]]));
    // The result is true, not an empty object, when the list names no field of the form; the
    // messages are then all in serverErrors.
    return fields.length ? Object.fromEntries(fields.map((name) => [name, adviceFor(name)])) : true;
  }
}
