import { Directive, output } from '@angular/core';

/** Lets the page handle its form. The browser never sends it. */
@Directive({ selector: 'form[form-submit]', host: { '(submit)': '_Submit($event)' } })
export class FormSubmit {
  readonly onSubmit = output<Event>();

  protected _Submit(event: Event): void {
    event.preventDefault();
    this.onSubmit.emit(event);
  }
}
