import { Component, input, model } from '@angular/core';
import { form, FormField } from '@angular/forms/signals';
import {
  type JoiningTerms,
  type Membership,
  type MembershipLists,
  membershipTerms,
  type YesOrNo,
} from '../../../../contract/public-info.ts';
import { FieldMessage } from '../../../shared/forms/field-message';
import { TextField } from '../../../shared/forms/text-field';
import { type Answers, RadioGroup } from '../../../shared/forms/toggles/radio-group';
import { PickerField } from '../picker-field';
import { NameList } from './name-list';

/** The rules for joining a credit union. */
@Component({
  selector: 'membership-fields',
  imports: [FieldMessage, FormField, NameList, PickerField, RadioGroup, TextField],
  templateUrl: 'membership-fields.html',
  styleUrls: ['public-info-form.scss', 'membership-fields.scss'],
})
export class MembershipFields {
  readonly membership = model.required<Membership>();
  /** What is wrong with a typed location that isn't on the list yet. */
  readonly wrong_location = model('');
  readonly saved_terms = input.required<JoiningTerms>();
  /** Returns the service's error for a field. */
  readonly problem = input.required<(name: keyof Membership) => string>();

  protected readonly fields = form(this.membership);
  protected readonly answers: Answers<YesOrNo> = [
    ['Y', 'Yes'],
    ['N', 'No'],
  ];
  protected readonly paymentPeriodOptions = membershipTerms;
  protected readonly lists = [
    ['employerList', 'Employers', 'Add an employer'],
    ['churchList', 'Churches', 'Add a church'],
    ['schoolList', 'Schools', 'Add a school'],
    ['volunteerList', 'Volunteer groups', 'Add a group'],
  ] as const;

  protected Set(changes: Partial<Membership>): void {
    this.membership.update((membership) => ({ ...membership, ...changes }));
  }

  protected SetList(list: keyof MembershipLists, names: string[]): void {
    this.Set({ [list]: names });
  }

  /** Changing the answer resets the terms to the saved ones. */
  protected setAnyone(cu_anyone: YesOrNo): void {
    const { cu_membership_cost, cu_membership_instructions, cu_membership_term } = this.saved_terms();
    this.Set({ cu_anyone, cu_membership_cost, cu_membership_instructions, cu_membership_term });
  }
}
