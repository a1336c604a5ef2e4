/*
 * Lists names with their texts, as a link in a new tab where a detail has an address and as plain
 * text otherwise.
 */
import { Component, input } from '@angular/core';
import type { ProfileDetail } from '../../../contract/profiles.ts';

/** What members and companies say about themselves, besides their description. */
@Component({
  selector: 'profile-details',
  template: `
    <dl>
      @for (detail of details(); track detail.name) {
        <dt>{{ detail.name }}</dt>
        <dd>
          @if (detail.href; as address) {
            <a class="qf-link plain" target="_blank" rel="noopener" [href]="address">{{ detail.text }}</a>
          } @else {
            {{ detail.text }}
          }
        </dd>
      }
    </dl>
  `,
  styleUrl: 'details.scss',
})
export class ProfileDetails {
  /**
   * The loop tells rows apart by name, so a name should occur only once in the list.
   */
  readonly details = input.required<readonly ProfileDetail[]>();
}
