import { Directive, output } from '@angular/core';

/** The page sends its forms itself: the browser never does. */
@Directive({ selector: 'form[form-submit]', host: { '(submit)': '_Submit($event)' } })
export class FormSubmit {
  readonly onSubmit = output<Event>();

  protected _Submit(event: Event): void {
    event.preventDefault();
    this.onSubmit.emit(event);
  }
}
