/*
 * Frames a profile with the page's head and the person's header, and places the content of the
 * parent's template below them. The header's button opens a dialog for writing to the person.
 */
import { Component, computed, input } from '@angular/core';
import type { ProfileRecord } from '../../../contract/profiles.ts';
import { pageParts } from '../../shared/forms/page-parts';
import { dialogHost } from '../../shared/overlay/modal-dialog';
import { PersonHeader } from './person-header';
import { ngSendMessagePopup } from '../../shared/share/send-message-popup';

/** The parts that the profiles of writers and members have in common. Their own content goes inside. */
@Component({
  selector: 'person-profile',
  imports: [pageParts, PersonHeader],
  template: `
    <page-head with_back [title]="data().name" />
    <div class="qf-main">
      <person-header
        [username]="data().name"
        [avatar]="data().avatar ?? ''"
        [jobtitle]="jobtitle()"
        [name]="name()"
        [url]="data().contact.url ?? ''"
        [btn-action]="thirdActionText()"
        (btn-action-event)="btnActionSelector()"
      />
      <ng-content />
    </div>
  `,
})
export class PersonProfilePage {
  readonly data = input.required<ProfileRecord>();
  readonly jobtitle = input.required<string>();
  /** Other names of the same person. */
  readonly name = input('');

  private readonly _dialog = dialogHost();
  /**
   * An email address or a native_user is enough to offer messages. Otherwise the text is '', and
   * the header then leaves the button out.
   */
  protected readonly thirdActionText = computed(() =>
    this.data().contact.email || this.data().native_user ? 'Send Message' : '',
  );

  protected btnActionSelector(): void {
    // The dialog gets just the id and the name, read at the moment of the click.
    const { id, name } = this.data();
    this._dialog.Open(ngSendMessagePopup, { id, name });
  }
}
