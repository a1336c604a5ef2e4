/*
 * Shows a person's picture, job title, other names, website and one button. Apart from the
 * picture, each part appears only if its text isn't empty, so a parent leaves a part out by
 * passing nothing. A click on the button is only reported to the parent, which decides what
 * happens.
 */
import { Component, computed, input, output } from '@angular/core';
import { TouchGestures } from '../../shared/directives/touch-gestures';
import { Avatar } from '../../shared/display/avatar';

/** The header for a person who writes or reviews in public, with a button. The page's title is their name. */
@Component({
  selector: 'person-header',
  imports: [Avatar, TouchGestures],
  template: `
    <qf-avatar [name]="username()" [src]="avatar()" />
    <div>
      @if (jobtitle()) {
        <p class="qf-name">{{ jobtitle() }}</p>
      }
      @if (name()) {
        <p class="qf-support qf-muted">{{ name() }}</p>
      }
      @if (url(); as address) {
        <a class="qf-link plain" zing-url [href]="address">{{ shown_url() }}</a>
      }
    </div>
    @if (btnActionText(); as text) {
      <button class="qf-button" type="button" aria-haspopup="dialog" (click)="btnActionEvent.emit()">{{ text }}</button>
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: auto 1fr;
      align-items: center;
      gap: 14px;
    }
    qf-avatar {
      width: 72px;
      height: 72px;
      background: var(--qf-sunken);
      font-size: 1.5rem;
    }
    p {
      margin: 0;
    }
    a {
      overflow-wrap: anywhere;
    }
    button {
      grid-column: 1 / -1;
    }
  `,
  host: { class: 'qf-card qf-ink', role: 'region', 'aria-label': 'Profile' },
})
export class PersonHeader {
  /**
   * Goes to the avatar only. The name isn't written out here, as the page's title has it already.
   */
  readonly username = input.required<string>();
  readonly avatar = input('');
  readonly jobtitle = input('');
  /** Other names of the same person. */
  readonly name = input('');
  readonly url = input('');
  /**
   * Parents bind the aliases btn-action and btn-action-event, so renaming the fields is harmless
   * but changing an alias breaks their templates.
   */
  readonly btnActionText = input('', { alias: 'btn-action' });
  readonly btnActionEvent = output({ alias: 'btn-action-event' });

  protected readonly shown_url = computed(() => this.url().replace(/^https?:\/\//, ''));
}
