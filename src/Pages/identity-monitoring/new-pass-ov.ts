/*
 * Asks for one password in a dialog and passes it to a send function supplied by whoever opens the
 * dialog. The draft holds the start value, the check and the request. Adding closes the dialog
 * with the resulting MonitorData and cancelling closes it without a result, so the opener can tell
 * the two apart.
 */
import { Component } from '@angular/core';
import type { MonitorData } from '../../../contract/monitoring.ts';
import type { Once } from '../../shared/change/change';
import { draft } from '../../shared/change/draft';
import { pageParts } from '../../shared/forms/page-parts';
import { OverlayContent } from '../../shared/overlay/overlay-content';

/**
 * The opener decides what is sent along: the passwords page adds the new value to the entries it
 * already has.
 */
export interface NewPassword {
  send: (password: string, once: Once) => Promise<MonitorData>;
}

/** Asks for a password to monitor. Returns everything that is monitored then. */
@Component({
  selector: 'new-pass-ov',
  imports: [pageParts],
  template: `
    <form class="qf-dialog" [formRoot]="adding.fields" (submit)="add()">
      <h2>Please enter the password</h2>
      <qf-text-field label="Password" type="password" [formField]="adding.fields.password" />
      @if (adding.problem(); as text) {
        <field-message role="alert" [text]="text" />
      }
      <p class="qf-support qf-muted">It is sent encrypted, and we never show it again.</p>
      <div class="qf-dialog-actions">
        <button class="qf-button" [busy]="adding.busy()">Add</button>
        <button class="qf-button grey-dark" type="button" (click)="cancel()">Cancel</button>
      </div>
    </form>
  `,
  styles: `
    p {
      margin: 0;
    }
  `,
})
export class NewPassOv extends OverlayContent<NewPassword, MonitorData> {
  protected readonly adding = draft({
    start: () => ({ password: '' }),
    // An empty message means that the field is fine.
    check: ({ password }) => ({ password: password ? '' : 'Password is required.' }),
    send: ({ password }, once): Promise<MonitorData> => this.data().send(password, once),
    says: () => ['the password', 'was added'],
  });

  protected async add(): Promise<void> {
    const answer = await this.adding.send();
    // Without an answer the dialog stays open, so the member can read the problem and try again.
    if (answer) this.closeDialog?.(answer);
  }

  protected cancel(): void {
    this.closeDialog?.();
  }
}
