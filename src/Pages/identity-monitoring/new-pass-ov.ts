import { Component } from '@angular/core';
import { FormField } from '@angular/forms/signals';
import type { MonitorData } from '../../../contract/monitoring.ts';
import { change, type Once } from '../../shared/change/change';
import { Busy } from '../../shared/directives/busy';
import { TextField } from '../../shared/forms/text-field';
import { OverlayContent } from '../../shared/overlay/overlay-content';
import { messageForm } from '../../shared/settings/message-form';

export interface NewPassword {
  send: (password: string, once: Once) => Promise<MonitorData>;
}

/** Asks for a password to monitor. Returns everything that is monitored then. */
@Component({
  selector: 'new-pass-ov',
  imports: [Busy, FormField, TextField],
  template: `
    <form class="qf-dialog" novalidate (submit)="$event.preventDefault(); add()">
      <h2>Please enter the password</h2>
      <qf-text-field label="Password" type="password" [formField]="form.fields.password" />
      @if (adding.problem(); as text) {
        <p class="qf-message bad" role="alert">{{ text }}</p>
      }
      <p class="qf-support qf-muted">It is sent encrypted, and we never show it again.</p>
      <div class="qf-dialog-actions">
        <button class="qf-button" type="submit" [busy]="adding.busy()">Add</button>
        <button class="qf-button grey-dark" type="button" (click)="cancel()">Cancel</button>
      </div>
    </form>
  `,
  styles: `
    qf-text-field {
      margin: 20px 0 12px;
    }
    p {
      margin: 0;
    }
  `,
})
export class NewPassOv extends OverlayContent<NewPassword, MonitorData> {
  protected readonly form = messageForm({ password: '' });
  protected readonly adding = change({
    send: (password: string, once) => this.data().send(password, once),
    says: () => ['the password', 'was added'],
  });

  protected async add(): Promise<void> {
    const { password } = this.form.input();
    if (this.form.tell({ password: password ? undefined : 'Password is required.' })) return;
    const answer = await this.adding.run(password);
    if (answer) this.closeDialog?.(answer);
  }

  protected cancel(): void {
    this.closeDialog?.();
  }
}
