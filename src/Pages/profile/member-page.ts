/*
 * Prepares a member's profile for its template: the headings, the recommendations for and against,
 * the counts of answers, and whether there is anything to show at all. The values are computed
 * from the profile that the base class provides as data, and groups without content are filtered
 * out before the template sees them.
 */
import { Component, computed, inject } from '@angular/core';
import type { UserProfile } from '../../../contract/profiles.ts';
import { pageParts } from '../../shared/forms/page-parts';
import { CurrentPage } from '../../shared/page/current-page';
import { RoutePage } from '../../shared/page/route-page';
import { hasKnowledge, KnowledgeList } from './knowledge-list';
import { PersonProfilePage } from './person-profile';
import { ProfileDetails } from './profile-details';
import { profileRoutes } from './profile-guard';
import { ProfileRows } from './profile-rows';
import { nameWithS } from './work-sample';

/** The profile of a member who writes public reviews and answers. */
@Component({
  selector: 'member-profile',
  imports: [KnowledgeList, pageParts, PersonProfilePage, ProfileDetails, ProfileRows],
  templateUrl: 'member-page.html',
  styleUrl: 'member-page.scss',
})
export class MemberPage extends RoutePage<UserProfile> {
  private readonly _page = inject(CurrentPage);

  protected readonly recommendations_title = computed(() => `${nameWithS(this.data().name)} Recommendations`);
  protected readonly recommendations = computed(() =>
    [
      { id: 'recommended', title: 'I recommend', list: this.data().recommended },
      { id: 'not-recommended', title: 'I don’t recommend', list: this.data().not_recommended },
    ].filter(({ list }) => list.length),
  );
  /**
   * Counts of zero are left out. One answer that nobody found useful gives a single entry,
   * "Question Answered" with the count 1.
   */
  protected readonly answers = computed(() => {
    const { answers_total: answers, useful } = this.data();
    return [
      { count: answers, text: answers === 1 ? 'Question Answered' : 'Questions Answered' },
      { count: useful, text: 'People Found Them Useful' },
    ].filter(({ count }) => count);
  });
  protected readonly knows = computed(() => hasKnowledge(this.data()));
  /**
   * Empty groups are already filtered out of the recommendations, so a length of 0 means that both
   * lists are empty. The counts of answers play no part here.
   */
  protected readonly is_empty = computed(
    () => !this.data().userdesc && !this.data().details?.length && !this.knows() && !this.recommendations().length,
  );

  protected goBack(): void {
    this._page.Back();
  }
}

/**
 * The export needs this name, because the loader that chooses a page by profile type reads
 * profileModule from the imported module.
 */
export const profileModule = profileRoutes(MemberPage);
