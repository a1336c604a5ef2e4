import { Component, signal } from '@angular/core';
import { TextField } from '../../shared/forms/text-field';
import { OverlayContent } from '../../shared/overlay/overlay-content';
import { messageForm } from '../../shared/settings/message-form';

export interface NewPassword {
  /** Returns what is wrong with the password. If nothing is, the code that opened this overlay closes it. */
  add: (result: { password: string }) => Promise<string>;
}

@Component({
  selector: 'new-pass-ov',
  imports: [TextField],
  template: `
    <form class="qf-dialog" novalidate (submit)="$event.preventDefault(); add()">
      <h2>Please enter the password</h2>
      <qf-text-field label="Password" type="password" [field]="form.fields.password" />
      <p class="qf-support qf-muted">It is sent encrypted, and we never show it again.</p>
      <div class="qf-dialog-actions">
        <button class="blue" type="submit" [class.loadactive]="adding()" [attr.aria-busy]="adding()">Add</button>
        <button class="grey-dark" type="button" (click)="cancel()">Cancel</button>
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
export class NewPassOv extends OverlayContent<NewPassword> {
  protected readonly form = messageForm({ password: '' });
  protected readonly adding = signal(false);

  protected async add(): Promise<void> {
    const { password } = this.form.input();
    if (this.adding() || this.form.tell({ password: password ? undefined : 'Password is required.' })) return;
    this.adding.set(true);
    const problem = await this.data().add({ password });
    this.adding.set(false);
    this.form.tell({ password: problem || undefined });
  }

  protected cancel(): void {
    this.closeDialog?.();
  }
}
