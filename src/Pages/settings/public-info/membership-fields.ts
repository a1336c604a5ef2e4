/*
 * Edits the membership part of a public info draft that the parent owns. Changes are patched
 * straight into that draft, so this component has no copy to save or reset.
 */
import { Component, input, model } from '@angular/core';
import { type MembershipLists, membershipTerms, type YesOrNo } from '../../../../contract/public-info.ts';
import type { Draft } from '../../../shared/change/draft';
import { pageParts } from '../../../shared/forms/page-parts';
import type { Answers } from '../../../shared/forms/toggles/radio-group';
import { NameList } from './name-list';
import type { PublicInput } from './rules';

/** The rules for joining a credit union. */
@Component({
  selector: 'membership-fields',
  imports: [NameList, pageParts],
  templateUrl: 'membership-fields.html',
  styleUrls: ['public-info-form.scss', 'membership-fields.scss'],
})
export class MembershipFields {
  readonly form = input.required<Draft<PublicInput, object>>();
  /** What is wrong with a typed location that isn't on the list yet. */
  readonly wrong_location = model('');

  protected readonly answers: Answers<YesOrNo> = [
    ['Y', 'Yes'],
    ['N', 'No'],
  ];
  protected readonly paymentPeriodOptions = membershipTerms;
  /**
   * Each row has the draft's field, the label and the placeholder. `as const` keeps the field
   * names as literal types, which `SetList` requires.
   */
  protected readonly lists = [
    ['employerList', 'Employers', 'Add an employer'],
    ['churchList', 'Churches', 'Add a church'],
    ['schoolList', 'Schools', 'Add a school'],
    ['volunteerList', 'Volunteer groups', 'Add a group'],
  ] as const;

  protected SetList(list: keyof MembershipLists, names: string[]): void {
    this.form().patch({ [list]: names });
  }

  /** Changing the answer resets the terms to the saved ones. */
  protected setAnyone(cu_anyone: YesOrNo): void {
    // Terms typed since the last save are dropped, and switching the answer back doesn't restore
    // them.
    const { cu_membership_cost, cu_membership_instructions, cu_membership_term } = this.form().before();
    // One patch sets the answer and its terms together, so the draft never holds the new answer
    // with the old input.
    this.form().patch({ cu_anyone, cu_membership_cost, cu_membership_instructions, cu_membership_term });
  }
}
