/*
 * Renders an editorial review: its author, an optional fact checker, the text, pros and cons, and
 * an optional video. The two people are linked differently. The author's name leads straight to
 * its address, while a click on the fact checker's name goes through `AuthorPopup`, which opens a
 * tooltip with a description and the link to the profile.
 */
import { Component, input } from '@angular/core';
import check from '@phosphor-icons/core/regular/check.svg';
import seal from '@phosphor-icons/core/regular/seal-check.svg';
import minus from '@phosphor-icons/core/regular/minus.svg';
import type { EditorsTake } from '../../../../contract/cards.ts';
import type { EduPerson } from '../../../../contract/experts.ts';
import { TouchGestures } from '../../../shared/directives/touch-gestures';
import type { ToolTipComponent } from '../../../shared/display/tool-tip';
import { pageParts } from '../../../shared/forms/page-parts';
import { OutsideVideo } from '../../../shared/outside/video';

/** The editors' opinion of a product, and who reviewed it. */
@Component({
  selector: 'editors-take-box',
  imports: [OutsideVideo, pageParts, TouchGestures],
  template: `
    <p class="qf-support qf-muted">
      By
      @if (editor().author.link; as address) {
        <a zing-url [href]="address">{{ editor().author.name }}</a>
      } @else {
        <span>{{ editor().author.name }}</span>
      }
      <span>{{ titleOf(editor().author) }}</span>
    </p>
    @if (editor().fact_checker; as checker) {
      <p class="checked qf-support qf-muted">
        <qf-icon [src]="seal" />
        <span>
          Fact Checked by
          @if (checker.link) {
            <a aria-haspopup="dialog" [href]="checker.link" (click)="AuthorPopup($event, who, checker)">{{
              checker.name
            }}</a>
            <tool-tip #who [popupbutton]="false" [label]="checker.name" />
          } @else {
            <span>{{ checker.name }}</span>
          }
          <span>{{ titleOf(checker) }}</span>
        </span>
      </p>
    }
    <div class="text" zing-url-container [cleanHTML]="editor().text"></div>
    @for (side of sides; track side.key) {
      @if (editor().procons[side.key].length) {
        <h3>{{ side.title }}</h3>
        <ul [class]="side.key">
          @for (text of editor().procons[side.key]; track $index) {
            <li><qf-icon [src]="side.icon" /><span [cleanHTML]="text"></span></li>
          }
        </ul>
      }
    }
    @if (editor().video; as address) {
      <h3 [cleanHTML]="product_name() + ' Video Review'"></h3>
      <outside-video [address]="address" [title]="product_name()" />
    }
  `,
  styles: `
    p {
      margin: 0 0 4px;
    }
    .checked {
      display: flex;
      gap: 6px;
    }
    qf-icon {
      flex: none;
      width: 18px;
      height: 18px;
      margin-top: 2px;
    }
    .text ::ng-deep p {
      margin: 12px 0 0;
    }
    h3 {
      margin: 20px 0 8px;
      font-size: 1rem;
      font-weight: 640;
    }
    ul {
      display: grid;
      gap: 6px;
      margin: 0;
      padding: 0;
      list-style: none;
    }
    li {
      display: flex;
      gap: 10px;
    }
    li qf-icon {
      margin-top: 3px;
    }
    .pros qf-icon {
      color: var(--qf-good);
    }
    .cons qf-icon {
      color: var(--qf-bad);
    }
  `,
})
export class ngEditorsTakeBox {
  /**
   * `procons` needs both lists, since the template reads their lengths directly; an empty list
   * also drops its heading. The fact checker, the video and the links of both people may be
   * missing.
   */
  readonly editor = input.required<EditorsTake>();
  /**
   * Used only with the video, as part of its heading and as the player's title.
   */
  readonly product_name = input.required<string>();

  /**
   * Brings its own comma, so that a person without a title doesn't leave one dangling after the
   * name.
   */
  protected readonly titleOf = ({ title }: EduPerson): string => (title ? `, ${title}` : '');
  protected readonly seal = seal;
  /**
   * `key` selects the list in `procons`, becomes the class that colors the icons, and identifies
   * the side in the loop. Renaming one means changing the styles and the data with it. `as const`
   * keeps the keys as the literals 'pros' and 'cons', so that they can index `procons` in typed
   * code.
   */
  protected readonly sides = [
    { key: 'pros', title: 'Pros', icon: check },
    { key: 'cons', title: 'Cons', icon: minus },
  ] as const;

  /** Says who somebody is, beside their name. From there, a link leads to their profile. */
  protected AuthorPopup(event: Event, popup: ToolTipComponent, { about = '', link = '' }: EduPerson): void {
    // The name is a real link, so without this the click would leave the page and the popup would
    // be lost.
    event.preventDefault();
    // The template calls this only for a checker with a link, so the empty default for `link`
    // isn't reached from there. A missing `about` leaves just the link to the profile.
    popup.Open(`${about}<p><a href="${link}">See full profile</a></p>`);
  }
}
