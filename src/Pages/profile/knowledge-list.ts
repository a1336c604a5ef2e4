/*
 * Lists what a person knows, one section for each kind of entry that has data. hasKnowledge
 * applies the same conditions as the template, so pages can find out beforehand whether the list
 * would be empty. A new section has to be added to both.
 */
import { Component, computed, input } from '@angular/core';
import type { ProfessionalProfile, UserProfile } from '../../../contract/profiles.ts';
import { counted } from '../../shared/util/numbers';

/**
 * Members and professionals both fit this type. The fields that only professionals have are
 * optional, so a member's profile can be passed as it is.
 */
type Knowledge = Pick<UserProfile, 'education' | 'credentials' | 'languages'> &
  Partial<Pick<ProfessionalProfile, 'top_areas_served' | 'organizations' | 'license'>>;

/**
 * The defaults stand in for lists that a member's profile lacks. A licence counts by being there,
 * a list by having entries: one language alone gives true, while empty lists without a licence
 * give false.
 */
export const hasKnowledge = ({
  top_areas_served = [],
  education,
  credentials,
  organizations = [],
  languages,
  license,
}: Knowledge): boolean =>
  license !== undefined ||
  [top_areas_served, education, credentials, organizations, languages].some((list) => list.length);

/** A person's skills and education. */
@Component({
  selector: 'knowledge-list',
  template: `
    <dl>
      @if (data().top_areas_served?.length) {
        <dt>Top areas served</dt>
        @for (area of data().top_areas_served; track area.state) {
          <dd>
            {{ area.state }}: <span class="qf-muted">{{ area.cities }}</span>
          </dd>
        }
      }
      @if (data().education.length) {
        <dt>Education</dt>
        @for (line of data().education; track line) {
          <dd>{{ line }}</dd>
        }
      }
      @if (data().credentials.length) {
        <dt>Credentials</dt>
        @for (credential of data().credentials; track credential.code) {
          <dd>
            {{ credential.code }}
            <span class="qf-muted">{{ credential.description }}, {{ credential.date.slice(0, 4) }}</span>
          </dd>
        }
      }
      @if (data().organizations?.length) {
        <dt>Organizations</dt>
        @for (line of data().organizations; track line) {
          <dd>{{ line }}</dd>
        }
      }
      @if (data().languages.length) {
        <dt>{{ languages() }}</dt>
        <dd>{{ data().languages.join(', ') }}</dd>
      }
      @if (data().license; as license) {
        <dt>License</dt>
        <dd>{{ license.label }}: {{ license.val }}</dd>
      }
    </dl>
  `,
  styleUrl: 'details.scss',
})
export class KnowledgeList {
  /**
   * Education, credentials and languages must be lists, even if empty, because their length is
   * read without a check.
   */
  readonly data = input.required<Knowledge>();

  protected readonly languages = computed(() => counted(this.data().languages.length, 'Language'));
}
