import { Component, linkedSignal, signal } from '@angular/core';
import { API } from '../../api/api';
import { change } from '../../change/change';
import { Busy } from '../../directives/busy';
import { validators } from '../../money/_utils';
import { FieldMessage } from '../../forms/field-message';
import { OverlayContent } from '../../overlay/overlay-content';

interface NoteData {
  userDisplayMerchantName: string;
  notes: string;
}

const longest = 400;

/** The member's note about a merchant. All transactions of this merchant show it. */
@Component({
  selector: 'transaction-merchant-notes-ov',
  imports: [Busy, FieldMessage],
  template: `
    <form class="qf-dialog" novalidate (submit)="$event.preventDefault(); Save()">
      <h2>Note about {{ data().userDisplayMerchantName }}</h2>
      <label class="qf-label" for="merchant-note">It appears with all transactions from this merchant.</label>
      <div class="qf-field" [class.bad]="error()">
        <textarea
          #field
          id="merchant-note"
          rows="4"
          aria-describedby="merchant-note-error"
          [value]="notes()"
          [attr.aria-invalid]="error() ? true : null"
          (input)="SetNote(field.value)"
        ></textarea>
      </div>
      <div id="merchant-note-error" role="alert">
        @if (error() || saving.problem(); as text) {
          <field-message [text]="text" />
        }
      </div>
      <div class="qf-dialog-actions">
        <button class="qf-button grey-dark" type="button" (click)="cancel()">Cancel</button>
        <button class="qf-button" type="submit" [busy]="saving.busy()">Save</button>
      </div>
    </form>
  `,
  styles: `
    .qf-label {
      display: block;
      margin: 12px 0;
      color: var(--qf-muted);
      font-weight: 400;
    }
  `,
})
export class TransactionMerchantNotesOv extends OverlayContent<NoteData, { note: string }> {
  protected readonly notes = linkedSignal(() => this.data().notes);
  protected readonly error = signal('');
  protected readonly saving = change({
    send: (notes: string, once) =>
      API.fetchV3({
        method: 'POST',
        action: 'budgetingsearch/merchant-details/update/note',
        data: { userDisplayMerchantName: this.data().userDisplayMerchantName, notes },
        ...once,
      }),
    says: () => [`your note about ${this.data().userDisplayMerchantName}`, 'was saved'],
    reason: () => 'Failed to save, please try again',
  });

  protected SetNote(notes: string): void {
    this.notes.set(notes);
    this.error.set('');
    this.saving.clear();
  }

  protected cancel(): void {
    this.closeDialog?.();
  }

  protected async Save(): Promise<void> {
    if (!this._Validate()) return;
    const note = this.notes();
    if (await this.saving.run(note)) this.closeDialog?.({ note });
  }

  private _Validate(): boolean {
    const notes = this.notes();
    const too_long = notes.length > longest && `Note cannot be more than ${longest} characters`;
    const unreadable = !validators.globalName.test(notes) && validators.globalNameMessage;
    this.error.set(unreadable || too_long || '');
    return !this.error();
  }
}
