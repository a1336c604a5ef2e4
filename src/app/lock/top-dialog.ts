import { afterNextRender, Directive, ElementRef, inject, output } from '@angular/core';

/** A dialog over everything, open as long as it is there. Only what it tells can end it. */
@Directive({
  selector: 'dialog[top-dialog]',
  host: { '(cancel)': '_Leave($event)', '(close)': '_Open()', '(keydown.escape)': '_Leave($event)' },
})
export class TopDialog {
  /** The Escape key, or what the system has in its place. */
  readonly leave = output();
  private readonly _dialog = inject<ElementRef<HTMLDialogElement>>(ElementRef).nativeElement;

  constructor() {
    afterNextRender(() => this._Open());
  }

  /** Some browsers close it at the second Escape, whatever the first was told. */
  protected _Open(): void {
    if (this._dialog.isConnected && !this._dialog.open) this._dialog.showModal();
  }

  protected _Leave(event: Event): void {
    event.preventDefault();
    this.leave.emit();
  }
}
