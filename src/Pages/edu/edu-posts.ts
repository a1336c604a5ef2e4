/*
 * Renders one page of an article listing, all of it from a single input: thumbnail, articles,
 * links to newer and older pages, popular and related links, and icons. A new listing therefore
 * updates the whole page in place. The one piece of state kept here is whether the thumbnail
 * failed to load, which the image's error event sets and a new thumbnail address resets.
 */
import { Component, computed, input, linkedSignal } from '@angular/core';
import newer from '@phosphor-icons/core/regular/arrow-left.svg';
import older from '@phosphor-icons/core/regular/arrow-right.svg';
import type { EduListing } from '../../../contract/education.ts';
import { TouchGestures } from '../../shared/directives/touch-gestures';
import { pageParts } from '../../shared/forms/page-parts';
import { EduLinks } from './edu-links';

/** A page of articles with their first lines, and links to other topics. */
@Component({
  selector: 'edu-posts',
  imports: [EduLinks, pageParts, TouchGestures],
  template: `
    @if (!thumb_fail()) {
      <img class="thumbnail" alt="" [src]="listing().thumbnail" (error)="thumb_fail.set(true)" />
    }
    @for (post of listing().posts; track $index) {
      <article class="qf-card">
        @if (post.slug; as slug) {
          <h2>
            <a zing-url [href]="slug">{{ post.title }}</a>
          </h2>
        } @else {
          <h2>{{ post.title }}</h2>
        }
        <div zing-url-container [cleanHTML]="post.content"></div>
        @if (post.slug; as slug) {
          <a class="qf-link" zing-url [href]="slug" [attr.aria-label]="'Read More: ' + post.title">Read More</a>
        }
      </article>
    }
    @if (listing().pagination_older || listing().pagination_newer) {
      <nav class="pages" aria-label="Pages">
        @if (listing().pagination_newer; as address) {
          <a class="qf-button blue-brds" zing-url [href]="address"><qf-icon [src]="newer" /> Newer</a>
        }
        @if (listing().pagination_older; as address) {
          <a class="qf-button blue-brds older" zing-url [href]="address">Older <qf-icon [src]="older" /></a>
        }
      </nav>
    }
    <edu-links title="Popular Edu Articles" [links]="listing().popularArticles" />
    <edu-links [title]="listing().related_cat_title" [links]="listing().relatedCategories" />
    <div class="icons">
      @for (link of listing().icon_links; track link.link) {
        <a zing-url [href]="link.link"><img [src]="link.icon" [alt]="link.alt" /></a>
      }
    </div>
  `,
  styleUrl: 'edu-posts.scss',
})
export class EduPosts {
  readonly listing = input.required<EduListing>();

  /**
   * Templates see members of the class but not imports, so the icons are repeated as fields.
   */
  protected readonly older = older;
  protected readonly newer = newer;
  /**
   * The computed source passes on a change only if the address differs. If a.png failed, the next
   * listing with a.png keeps it hidden, while one with b.png tries again.
   */
  protected readonly thumb_fail = linkedSignal({
    source: computed(() => this.listing().thumbnail),
    computation: () => false,
  });
}
