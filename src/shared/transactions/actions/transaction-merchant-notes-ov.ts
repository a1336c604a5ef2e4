/*
 * Edits the member's note about a merchant and returns the text that was saved. The draft starts
 * with the note from the dialog's data, checks it with problemOf and posts it under the merchant's
 * display name. The dialog closes with a result only after a successful request.
 */
import { Component } from '@angular/core';
import { API } from '../../api/api';
import { draft } from '../../change/draft';
import { pageParts } from '../../forms/page-parts';
import { validators } from '../../money/_utils';
import { OverlayContent } from '../../overlay/overlay-content';

interface NoteData {
  userDisplayMerchantName: string;
  notes: string;
}

const longest = 400;

/**
 * Returns an empty text if the note is fine. The pattern is tested first, so a note that breaks
 * both rules gets the pattern's message. With 400 characters it passes the length check, with 401
 * it doesn't.
 */
function problemOf(notes: string): string {
  if (!validators.globalName.test(notes)) return validators.globalNameMessage;
  return notes.length > longest ? `Note cannot be more than ${longest} characters` : '';
}

/** The member's note about a merchant. All transactions of this merchant show it. */
@Component({
  selector: 'transaction-merchant-notes-ov',
  imports: [pageParts],
  template: `
    <form class="qf-dialog" [formRoot]="note.fields" (submit)="Save()">
      <h2>Note about {{ data().userDisplayMerchantName }}</h2>
      <qf-text-field
        label="It appears with all transactions from this merchant."
        [rows]="4"
        [formField]="note.fields.notes"
      />
      <div class="qf-dialog-actions">
        @if (note.problem(); as text) {
          <field-message role="alert" [text]="text" />
        }
        <button class="qf-button grey-dark" type="button" (click)="cancel()">Cancel</button>
        <button class="qf-button" [busy]="note.busy()">Save</button>
      </div>
    </form>
  `,
})
export class TransactionMerchantNotesOv extends OverlayContent<NoteData, { note: string }> {
  protected readonly note = draft({
    start: () => ({ notes: this.data().notes }),
    check: ({ notes }) => ({ notes: problemOf(notes) }),
    send: async ({ notes }, once): Promise<{ note: string }> => {
      const data = { userDisplayMerchantName: this.data().userDisplayMerchantName, notes };
      await API.fetchV3({ method: 'POST', action: 'budgetingsearch/merchant-details/update/note', data, ...once });
      // The caller gets the text that was sent; the service's answer isn't read.
      return { note: notes };
    },
    says: () => [`your note about ${this.data().userDisplayMerchantName}`, 'was saved'],
    reason: () => 'Failed to save, please try again',
  });

  protected SetNote(notes: string): void {
    this.note.patch({ notes });
  }

  protected cancel(): void {
    // Closing without a value tells the caller that nothing was saved.
    this.closeDialog?.();
  }

  protected async Save(): Promise<void> {
    const saved = await this.note.send();
    // Without a result, the dialog stays open, so the typed text isn't lost.
    if (saved) this.closeDialog?.(saved);
  }
}
