import { afterNextRender, DestroyRef, Directive, ElementRef, inject, output } from '@angular/core';
import { revealPage } from '../../shared/overlay/reveal-page';

/**
 * A dialog over everything else. It stays open until its owner removes it: the member can only ask for that, with
 * `leave`.
 */
@Directive({
  selector: 'dialog[top-dialog]',
  host: { '(cancel)': '_Leave($event)', '(close)': '_Open()', '(keydown.escape)': '_Leave($event)' },
})
export class TopDialog {
  /** The member pressed Escape, or the system's equivalent. */
  readonly leave = output();
  private readonly _dialog = inject<ElementRef<HTMLDialogElement>>(ElementRef).nativeElement;

  constructor() {
    afterNextRender(() => this._Open());
    // This dialog is part of the page that the dialogs below it have hidden from screen readers.
    const hidePage = revealPage();
    inject(DestroyRef).onDestroy(() => {
      const dialogs = [...document.querySelectorAll('.cdk-dialog-container')];
      if (dialogs.some((dialog) => dialog.getClientRects().length)) hidePage();
    });
  }

  /**
   * Opens the dialog, and opens it again when the browser closes it: some do so at the second Escape, even though the
   * first was prevented.
   */
  protected _Open(): void {
    if (!this._dialog.isConnected || this._dialog.open) return;
    this._dialog.showModal();
    // With large text, the button that gets the focus is far below the heading.
    this._dialog.scrollTop = 0;
  }

  protected _Leave(event: Event): void {
    event.preventDefault();
    this.leave.emit();
  }
}
