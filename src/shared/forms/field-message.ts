import { Component, input } from '@angular/core';
import wrong from '@phosphor-icons/core/fill/warning-circle-fill.svg';
import { Icon } from '../display/icon';

/** Says below a field what is wrong with it. The field refers to it in `aria-describedby`. */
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
}
