/*
 * Reports the latest gesture made on a button. Four outputs of the button call Say with their own
 * words, and Say writes a sentence into the signal that the status line reads.
 */
import { Component, signal } from '@angular/core';
import { TouchGestures } from '../../../../shared/directives/touch-gestures';
import type { GalleryEntry } from '../../gallery-entry';

@Component({
  imports: [TouchGestures],
  template: `
    <button
      class="qf-button grey-brds"
      type="button"
      (onTap)="Say('tapped')"
      (onTapOutside)="Say('tapped elsewhere')"
      (onSwipeLeft)="Say('swiped left')"
      (onSwipeRight)="Say('swiped right')"
    >
      Tap or swipe this row
    </button>
    <p role="status">{{ status() }}</p>
    <a href="/gallery?room=display" zing-url zing-url-feedback>To the room "display"</a>
  `,
  styles: `
    button {
      width: 100%;
    }
  `,
})
class Gestures {
  protected readonly status = signal('');

  protected Say(what: string): void {
    // Replaces the sentence before it: 'tapped' becomes "It was tapped."
    this.status.set(`It was ${what}.`);
  }
}

export const gestures: GalleryEntry[] = [{ name: 'Taps and swipes', component: Gestures }];
