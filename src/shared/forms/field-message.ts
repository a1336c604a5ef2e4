import { afterNextRender, Component, DestroyRef, ElementRef, inject, input } from '@angular/core';
import wrong from '@phosphor-icons/core/fill/warning-circle-fill.svg';
import { Icon } from '../display/icon';
import { uniqid } from '../util/uniqid';
import { afterPress } from '../util/when-quiet';

const controls = 'input:not([type="radio"]), textarea, select, [role="combobox"]';

/** The control that the message is about: the one right above it, or above the text between them. */
function controlOf(message: HTMLElement): Element | null {
  const above = message.previousElementSibling;
  return (
    [above, above?.previousElementSibling].map((element) => element?.querySelector(controls)).find(Boolean) ?? null
  );
}

/**
 * Says below a field what is wrong with it. The field is marked as wrong and refers to the message, unless it already
 * does. A message with a role isn't about a single field.
 */
@Component({
  selector: 'field-message',
  imports: [Icon],
  template: '<qf-icon [src]="wrong" />{{ text() }}',
  styles: `
    qf-icon {
      width: 20px;
      height: 20px;
    }
  `,
  host: { class: 'qf-message bad' },
})
export class FieldMessage {
  readonly text = input.required<string>();
  protected readonly wrong = wrong;

  constructor() {
    const message = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const destroy = inject(DestroyRef);
    // It moves what is below it, so it doesn't appear during a press.
    message.hidden = true;
    void afterPress().then(() => (message.hidden = false));
    // In this phase, because `focusWrong` looks for wrong fields in a later one.
    afterNextRender({
      write: () => {
        const control = message.role ? null : controlOf(message);
        if (!control) return;
        message.id ||= uniqid('message-');
        const described = control.getAttribute('aria-describedby');
        if (described?.includes(message.id)) return;
        control.setAttribute('aria-describedby', `${message.id} ${described ?? ''}`.trim());
        control.setAttribute('aria-invalid', 'true');
        destroy.onDestroy(() => {
          if (described) control.setAttribute('aria-describedby', described);
          else control.removeAttribute('aria-describedby');
          control.removeAttribute('aria-invalid');
        });
      },
    });
  }
}
