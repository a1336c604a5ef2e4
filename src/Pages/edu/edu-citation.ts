/*
 * Lets readers copy a citation of an article. The button collects the author, title, date and
 * current address when it is clicked and passes them to a dialog as its data. The dialog derives
 * the citation from that data and shows exactly the text that it copies.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { Router } from '@angular/router';
import quotes from '@phosphor-icons/core/regular/quotes.svg';
import { baseUrl } from '../../shared/core/addresses';
import { pathOf } from '../../shared/core/navigate';
import { pageParts } from '../../shared/forms/page-parts';
import { dialogHost } from '../../shared/overlay/modal-dialog';
import { OverlayContent } from '../../shared/overlay/overlay-content';
import { copyText } from '../../shared/share/copy-text';
import { Toast } from '../../shared/overlay/toast';
import { plainText } from '../../shared/util/sanitize';

interface Cited {
  link: string;
  name: string;
  title: string;
  /**
   * Appears in the citation unchanged, so it must already be in readable form.
   */
  date: string;
}

/** A name as lists of sources write it: "Fennimore, N." */
export const citedName = (name: string): string => {
  // Reversing puts the last name first, and the second reversal restores the order of the other
  // names: "Nora Jane Fennimore" becomes "Fennimore, N. J.". A single word has no initials, and
  // the filter below then keeps a stray comma from following it.
  const [last = '', ...first] = name.trim().split(/\s+/).reverse();
  return [
    last,
    first
      .reverse()
      .map(([initial]) => `${initial}.`)
      .join(' '),
  ]
    .filter(Boolean)
    .join(', ');
};

/** A citation of the article that readers can copy. */
@Component({
  selector: 'edu-citation-ov',
  template: `
    <div class="qf-dialog">
      <h2>Cite This Article</h2>
      <p>{{ text() }}</p>
      <div class="qf-dialog-actions">
        <button class="qf-button" type="button" (click)="Copy()">{{ copied() ? 'Copied' : 'Copy' }}</button>
      </div>
    </div>
  `,
  styles: `
    p {
      margin: 16px 0 0;
      overflow-wrap: anywhere;
    }
  `,
})
export class EduCitationOv extends OverlayContent<Cited> {
  protected readonly copied = signal(false);
  private readonly _toast = inject(Toast);
  protected readonly text = computed(() => {
    const { link, name, title, date } = this.data();
    // The name "Unknown" stands for a missing author, so the citation then starts with the date.
    const author = name === 'Unknown' ? '' : `${citedName(name)} `;
    // The title may contain markup, which would otherwise show up as literal tags in the dialog
    // and in the copied text.
    return `${author}(${date}). ${plainText(title)}. Quillfin. ${link}`;
  });

  protected async Copy(): Promise<void> {
    // The button only says "Copied" after a successful copy, and nothing sets it back.
    if (await copyText(this.text(), this._toast)) this.copied.set(true);
  }
}

@Component({
  selector: 'edu-citation-btn',
  imports: [pageParts],
  template: '<button class="qf-chip" type="button" (click)="OpenOv()"><qf-icon [src]="quotes" />Cite</button>',
  styles: `
    :host {
      display: block;
      margin-top: 20px;
    }
    qf-icon {
      width: 18px;
      height: 18px;
    }
  `,
})
export class EduCitationBtn {
  readonly author = input.required<string>();
  readonly title = input.required<string>();
  readonly date = input.required<string>();

  protected readonly quotes = quotes;
  private readonly _dialog = dialogHost();
  private readonly _router = inject(Router);

  protected OpenOv(): void {
    // Read at the click, not at creation, so that the link follows the address if the router has
    // moved on since.
    const link = baseUrl() + pathOf(this._router.url);
    this._dialog.Open(EduCitationOv, { link, name: this.author(), title: this.title(), date: this.date() });
  }
}
