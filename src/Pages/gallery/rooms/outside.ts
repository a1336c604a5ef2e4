/*
 * Tries the services that come from outside the app: a captcha, a card form, account linking, a
 * video, maps and reports. Each component starts its service from a button or its template and
 * turns the reply into one line of text. Where a service draws into the page, the component hands
 * it an element of its own view and keeps a signal for whether it is there.
 */
import { Component, ElementRef, signal, viewChild } from '@angular/core';
import { captureMessage } from '../../../shared/core/report';
import { openCards } from '../../../shared/outside/cards';
import type { Cards } from '../../../shared/outside/interfaces';
import { launchLinking } from '../../../shared/outside/linking';
import { geocode, loadMaps } from '../../../shared/outside/maps';
import { Recaptcha } from '../../../shared/outside/recaptcha';
import { OutsideVideo } from '../../../shared/outside/video';
import type { GalleryEntry } from '../gallery-entry';

/**
 * The latest event wins: a token replaces "Expired", and expiry replaces the token.
 */
@Component({
  imports: [Recaptcha],
  template: `
    <recaptcha (callback)="answer.set('Token ' + $event)" (expiredCallback)="answer.set('Expired')" />
    <p role="status">{{ answer() }}</p>
  `,
})
class Captcha {
  protected readonly answer = signal('');
}

@Component({
  template: `
    <div #place></div>
    <button class="qf-button blue-brds" type="button" (click)="Open()">Show the form</button>
    @if (cards()) {
      <button class="qf-button blue-brds" type="button" (click)="Submit()">Use this card</button>
    }
    <p role="status">{{ answer() }}</p>
  `,
  styles: `
    button {
      margin: 0 8px 8px 0;
    }
  `,
})
class Payment {
  /**
   * Null until a form has been mounted, which keeps the button for submitting out of the page.
   */
  protected readonly cards = signal<Cards | null>(null);
  protected readonly answer = signal('');
  private readonly _place = viewChild.required<ElementRef<HTMLElement>>('place');

  protected async Open(): Promise<void> {
    // A second click reuses the same element, so the earlier form is destroyed before the next one
    // is opened there.
    this.cards()?.destroy();
    const cards = await openCards(this._place().nativeElement, { ready: () => this.answer.set('Ready') });
    cards.mount({ kind: 'payment', amount: 649, order: ['card', 'google_pay'] });
    // Set after `mount`, so the button for submitting can't appear before the form has been told
    // what to show.
    this.cards.set(cards);
  }

  protected async Submit(): Promise<void> {
    // The button exists only while `cards` is set; the `?.` satisfies the type. An error in the
    // result is shown by its message, otherwise the id is shown.
    const result = await this.cards()?.createMethod();
    this.answer.set(result?.error ? result.error.message : `Card ${result?.id}`);
  }
}

@Component({
  template: `
    <button class="qf-button blue-brds" type="button" (click)="Open()">Link an account</button>
    <div #place [class.open]="open()"></div>
    <p role="status">{{ answer() }}</p>
  `,
  styles: `
    .open {
      height: 480px;
    }
  `,
})
class Linking {
  /**
   * Does two jobs: it gives the element its height of 480px and blocks a second launch.
   */
  protected readonly open = signal(false);
  protected readonly answer = signal('');
  private readonly _place = viewChild.required<ElementRef<HTMLElement>>('place');

  protected Open(): void {
    if (this.open()) return;
    this.open.set(true);
    // Both endings go through here, so the element collapses and the button works again whether
    // linking succeeded or not. Until one of them is called, further clicks do nothing.
    const end = (answer: string): void => {
      this.open.set(false);
      this.answer.set(answer);
    };
    launchLinking('/linking.html', this._place().nativeElement, {
      // A reply without an outcome counts as linked and reads "Done: linked".
      done: ({ outcome }) => end(`Done: ${outcome ?? 'linked'}`),
      error: ({ reason }) => end(`Ended: ${reason}`),
    });
  }
}

@Component({
  imports: [OutsideVideo],
  template: `
    <outside-video address="/budget" title="How a budget works" />
    <button class="qf-button blue-brds" type="button" (click)="Find()">Where is Albany?</button>
    <button class="qf-button grey-brds" type="button" (click)="Report()">Report something</button>
    <p role="status">{{ answer() }}</p>
  `,
  styles: `
    button {
      margin: 16px 8px 0 0;
    }
  `,
})
class Others {
  protected readonly answer = signal('');

  protected async Find(): Promise<void> {
    // Both requests run at the same time, and the text waits for the slower one. If either
    // rejects, the answer stays as it was.
    const [maps, place] = await Promise.all([loadMaps(), geocode('418 Juniper St, Albany, NY')]);
    this.answer.set(`${maps ? 'A map' : 'No map'}, ${place?.lat} ${place?.lng}`);
  }

  protected Report(): void {
    // Nothing is awaited, so "Reported" says that the call returned, not that the report has
    // arrived.
    captureMessage('From the gallery', { extra: { page: '/gallery?token=abc', accessToken: 'abc' } });
    this.answer.set('Reported');
  }
}

export const entries: GalleryEntry[] = [
  { name: 'Captcha', component: Captcha },
  { name: 'Cards', component: Payment },
  { name: 'Account linking', component: Linking },
  { name: 'Video, maps, reports', component: Others },
];
