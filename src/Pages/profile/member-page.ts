import { Component, computed, inject, viewChild } from '@angular/core';
import type { UserProfile } from '../../../contract/profiles.ts';
import { CleanHTML } from '../../shared/directives/clean-html';
import { TouchGestures } from '../../shared/directives/touch-gestures';
import { Avatar } from '../../shared/display/avatar';
import { ngModalDialog } from '../../shared/overlay/modal-dialog';
import { CurrentPage } from '../../shared/page/current-page';
import { PageHead } from '../../shared/page/page-head';
import { RoutePage } from '../../shared/page/route-page';
import { hasKnowledge, KnowledgeList } from './knowledge-list';
import { PersonHeader } from './person-header';
import { profileRoutes } from './profile-guard';
import { ngSendMessagePopup } from './send-message-popup';
import { nameWithS } from './work-sample';

/** A member who reviews and answers in public. */
@Component({
  selector: 'member-profile',
  imports: [Avatar, CleanHTML, KnowledgeList, ngModalDialog, PageHead, PersonHeader, TouchGestures],
  templateUrl: 'member-page.html',
  styleUrl: 'member-page.scss',
})
export class MemberPage extends RoutePage<UserProfile> {
  protected readonly current = inject(CurrentPage);
  private readonly _dialog = viewChild.required(ngModalDialog);

  protected readonly thirdActionText = computed(() =>
    this.data().contact.email || this.data().native_user ? 'Send Message' : '',
  );
  protected readonly recommendations_title = computed(() => `${nameWithS(this.data().name)} Recommendations`);
  protected readonly recommendations = computed(() =>
    [
      { id: 'recommended', title: 'I recommend', list: this.data().recommended },
      { id: 'not-recommended', title: 'I don’t recommend', list: this.data().not_recommended },
    ].filter(({ list }) => list.length),
  );
  protected readonly answers = computed(() => {
    const { answers_total: answers, useful } = this.data();
    return [
      { count: answers, text: answers === 1 ? 'Question Answered' : 'Questions Answered' },
      { count: useful, text: 'People Found Useful' },
    ].filter(({ count }) => count);
  });
  protected readonly knows = computed(() => hasKnowledge(this.data()));
  protected readonly is_empty = computed(
    () => !this.data().userdesc && !this.knows() && !this.recommendations().length,
  );

  protected btnActionSelector(): void {
    const { id, name } = this.data();
    this._dialog().Open(ngSendMessagePopup, { id, name });
  }

  protected goBack(): void {
    this.current.Back();
  }
}

export const profileModule = profileRoutes(MemberPage);
