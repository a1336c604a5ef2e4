import { Directive, effect, ElementRef, inject } from '@angular/core';
import { FormRoot } from '@angular/forms/signals';

/** What changes a form when it is tapped. Most keys on these elements are taps, too. */
const choices = 'label, input, [role=combobox], [role=radio]';
const texts = 'textarea, input:not([type=checkbox], [type=radio])';

/**
 * While a form is being sent, nothing in it can be changed: it closes once it is saved, and the change would be lost. It
 * can still be closed.
 */
@Directive({ selector: 'form[formRoot]' })
export class SentForm {
  constructor() {
    const root = inject<FormRoot<unknown>>(FormRoot, { self: true });
    const form = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const isSent = (): boolean => root.fieldTree()().readonly() || root.fieldTree()().submitting();
    const hold = (event: Event): void => {
      if (!(event.target as Element).closest(choices) || !isSent()) return;
      event.preventDefault();
      event.stopPropagation();
    };
    form.addEventListener('click', hold, { capture: true });
    // Not with `beforeinput`: what a phone's keyboard composes can't be cancelled.
    effect((ended) => {
      if (!isSent()) return;
      const fields = [...form.querySelectorAll<HTMLInputElement>(texts)].filter(({ readOnly }) => !readOnly);
      for (const field of fields) field.readOnly = true;
      ended(() => fields.forEach((field) => (field.readOnly = false)));
    });
  }
}
