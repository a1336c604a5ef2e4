/*
 * Shows tips and small popups, opened by their own button, by an attribute on other elements or by
 * a call from the page. The tips share two texts, one with markup and one that is long. In the
 * popup samples, a content class is handed to the popup, which shows it, and the answer comes back
 * through onClose into a status line.
 */
import { Component, signal } from '@angular/core';
import { take } from 'rxjs';
import { Tippy } from '../../../../shared/directives/tippy';
import { pageParts } from '../../../../shared/forms/page-parts';
import { DeleteConfirmOv, ngModalPopup, OverlayContent } from '../../../../shared/overlay';
import { InfoPopup } from '../../../../shared/overlay/info-popup';
import type { GalleryEntry } from '../../gallery-entry';

const rate = 'The <b>annual rate</b> you pay on what you still owe. <a href="/gallery?room=forms">Gallery</a>';
/**
 * Each repeat ends with a space, which keeps the address apart from the sentence before it. The
 * address itself has no space, so it tests how a narrow box treats one very long word.
 */
const long =
  'Utilization is the share of your credit limits that you use. '.repeat(4) +
  'https://app.quillfin.example/a-very-long-address-without-any-place-to-break-it';

/**
 * The third tip has its own button switched off. The reference #tip lets the button next to it
 * call Open with the text instead.
 */
@Component({
  imports: [pageParts, Tippy],
  template: `
    <p>Regular rate <tool-tip [popupcontent]="rate" label="About the regular rate" /></p>
    <p>Utilization, a long text <tool-tip [popupcontent]="long" /></p>
    <p>
      <button class="qf-button grey-brds" type="button" (click)="tip.Open(rate)">Opened by the page</button>
      <tool-tip #tip [popupbutton]="false" />
    </p>
    <p><span [tippy-content]="rate">A word with a tip</span></p>
    <p>
      <button class="qf-button grey-brds" type="button" tippy-content="It stays for <b>30 days</b>.">
        With a use of its own
      </button>
    </p>
    <p class="end">
      <button class="qf-button grey-brds" type="button" tippy-trigger="click" [tippy-content]="rate">On a tap</button>
    </p>
  `,
  styles: `
    .end {
      text-align: right;
    }
  `,
})
class Tips {
  protected readonly rate = rate;
  protected readonly long = long;
}

/**
 * The content of the info popup. It reads data from its base class and makes a paragraph of each
 * string. The strings serve as tracking keys, so they should differ from one another.
 */
@Component({
  template: `
    @for (part of data(); track part) {
      <p>{{ part }}</p>
    }
  `,
  styles: `
    :host {
      display: block;
      padding: 0 16px;
    }
  `,
})
class Explanation extends OverlayContent<string[]> {}

@Component({
  imports: [InfoPopup, ngModalPopup],
  template: `
    <p>Score <info-popup label="What the score is made of" [content]="explanation" [data]="['Payments', 'Age']" /></p>
    <p>
      <button class="qf-button grey-brds" type="button" (click)="Ask(popup)">Ask beside it</button>
      <modal-popup #popup />
    </p>
    <p role="status">{{ answer() }}</p>
  `,
})
class Popups {
  /**
   * Templates reach only members of the instance, so the class is kept in a field to be passed as
   * an input.
   */
  protected readonly explanation = Explanation;
  protected readonly answer = signal('');

  /**
   * Takes the popup from the template reference, so no view query is needed.
   */
  protected Ask(popup: ngModalPopup): void {
    popup.Open(DeleteConfirmOv, { title: 'Delete this rule?', keepBtnText: 'Keep it' });
    // The same popup serves every click. take(1) ends the subscription after one answer; without
    // it each earlier click would leave a listener behind that handles later answers too.
    popup.onClose.pipe(take(1)).subscribe((answer) => this.answer.set(`Answer: ${answer}`));
  }
}

export const tips: GalleryEntry[] = [
  { name: 'Tips', component: Tips },
  { name: 'A small overlay', component: Popups },
];
