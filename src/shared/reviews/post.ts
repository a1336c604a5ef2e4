/*
 * Lays out one post: avatar, author, optional title, date and shortened text, with places for the
 * parent's own content in the header and below the text. The author's name is a link only if the
 * record has an address; otherwise it is plain text. The component keeps no state of its own, so
 * the display follows from its three inputs.
 */
import { Component, input } from '@angular/core';
import type { PostRecord } from '../../../contract/ratings.ts';
import { TouchGestures } from '../directives/touch-gestures';
import { Avatar } from '../display/avatar';
import { ngTruncate } from '../display/truncate/ng-truncate';

/** A post with its author and date. The content holds the buttons below it. */
@Component({
  selector: 'member-post',
  imports: [Avatar, ngTruncate, TouchGestures],
  template: `
    <qf-avatar [name]="post().author" />
    <div>
      <header>
        @if (post().author_url; as address) {
          <a class="qf-name" zing-url [href]="address">{{ post().author }}</a>
        } @else {
          <span class="qf-name">{{ post().author }}</span>
        }
        <span class="qf-caption qf-muted">
          @if (title()) {
            {{ title() }} ·
          }
          <time [attr.datetime]="post().datetime">{{ post().datetime_txt }}</time>
        </span>
        <ng-content select="[in-head]" />
      </header>
      <div class="text" zing-url-container [ng-truncate]="post().content" [breakwords-static]="words()"></div>
      <ng-content />
    </div>
  `,
  styles: `
    :host {
      display: flex;
      gap: 12px;
    }
    qf-avatar {
      width: 36px;
      height: 36px;
      font-size: 0.8125rem;
    }
    div {
      flex: 1;
      min-width: 0;
    }
    header {
      display: grid;
      justify-items: start;
      margin-bottom: 6px;
    }
    a {
      color: inherit;
      text-decoration: underline;
      text-decoration-color: var(--qf-line);
      text-underline-offset: 3px;
    }
    .text {
      overflow-wrap: anywhere;
    }
  `,
})
export class Post {
  /**
   * Required, because the template reads its fields without checking for a missing record. Angular
   * throws if it is read before the parent has bound it.
   */
  readonly post = input.required<PostRecord>();
  /** The author's title. */
  readonly title = input<string>();
  /** Longer texts are shortened to this many words. */
  readonly words = input(60);
}
