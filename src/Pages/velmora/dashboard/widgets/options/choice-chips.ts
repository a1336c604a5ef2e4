/*
 * Renders the given options as radio inputs styled as chips and passes the chosen value back
 * through a two-way model. Which chip is checked is derived from `value`, so a parent can set the
 * choice as well as listen to it.
 */
import { Component, input, model } from '@angular/core';

/**
 * Counts the instances so that each gets its own radio name: `choice-0`, then `choice-1`. With a
 * shared name, the browser could treat two sets of chips as one and uncheck a choice in the other.
 */
let groups = 0;

/** A choice between a few options, as chips. */
@Component({
  selector: 'choice-chips',
  template: `
    @for (choice of choices(); track choice.value) {
      <label class="qf-chip" [class.on]="choice.value === value()">
        <input
          type="radio"
          [name]="group"
          [value]="choice.value"
          [checked]="choice.value === value()"
          (change)="value.set(choice.value)"
        />
        {{ choice.name }}
      </label>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: 8px;
    }
    .qf-chip:not(.on) {
      background: var(--qf-sunken);
    }
    .qf-chip:has(:focus-visible) {
      outline: 3px solid var(--qf-focus);
      outline-offset: 2px;
    }
    input {
      position: absolute;
      opacity: 0;
    }
  `,
  host: { role: 'radiogroup', '[attr.aria-label]': 'label()' },
})
export class ChoiceChips<T extends string> {
  readonly label = input.required<string>();
  readonly choices = input.required<readonly { value: T; name: string }[]>();
  readonly value = model.required<T>();

  protected readonly group = `choice-${groups++}`;
}
