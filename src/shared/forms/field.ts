/*
 * Gives fields one set of signals, whether they belong to a signal form or are bound directly. The
 * form's state, if there is one, supplies the current value and adds to the flags and the message.
 * Edits go through `_Change` to the form and the output. `FieldInput` ties a native input to these
 * signals and reports its blur.
 */
import { booleanAttribute, computed, Directive, ElementRef, inject, input, output } from '@angular/core';
import { type FieldTree, FORM_FIELD } from '@angular/forms/signals';
import { uniqid } from '../util/uniqid';

/**
 * The base of the fields in which members type. In a form, they take `[formField]`. Outside of forms, they take
 * `[(value)]`, and `[problem]` for what is wrong.
 */
@Directive()
export abstract class Field<T> {
  readonly formField = input<FieldTree<T>>();
  readonly value = input<T | null | undefined>();
  readonly problem = input<string | null | undefined>('');
  readonly placeholder = input('');
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly readonly = input(false, { transform: booleanAttribute });
  readonly valueChange = output<T>();
  /** Emits when the member leaves the field. */
  readonly left = output();

  /**
   * The message element must have this id plus `-message`, because `aria-describedby` refers to it
   * that way.
   */
  readonly id = uniqid('field-');
  protected readonly state = computed(() => this.formField()?.());
  readonly is_disabled = computed(() => this.disabled() || !!this.state()?.disabled());
  readonly is_readonly = computed(() => this.readonly() || !!this.state()?.readonly());
  readonly is_required = computed(() => !!this.state()?.required());
  /**
   * Only the first error of the form shows, and only once the field is touched. `problem` doesn't
   * wait for that, but gives way to such an error.
   */
  readonly message = computed(() => {
    const state = this.state();
    return (state?.touched() && state.errors()[0]?.message) || this.problem() || '';
  });
  /**
   * In a form, `value` is ignored.
   */
  protected readonly now = computed(() => {
    const state = this.state();
    return state ? state.controlValue() : this.value();
  });

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // Lets `focusBoundControl()` find the field.
    const binding = inject(FORM_FIELD, { self: true, optional: true });
    // The input is looked up at the time of the call, because the template isn't rendered yet when
    // the constructor runs.
    binding?.registerAsBinding({ focus: (options) => host.querySelector<HTMLElement>(`#${this.id}`)?.focus(options) });
  }

  Leave(): void {
    this.state()?.markAsTouched();
    this.left.emit();
  }

  /**
   * Outside of a form, this only emits: `now` keeps the old value until the parent binds the new
   * one.
   */
  protected _Change(value: T): void {
    this.state()?.controlValue.set(value as never);
    this.valueChange.emit(value);
  }
}

/** What the inputs inside all of these fields have in common. */
@Directive({
  selector: 'input[field], textarea[field]',
  host: {
    '[id]': 'field().id',
    '[placeholder]': 'field().placeholder()',
    '[disabled]': 'field().is_disabled()',
    '[readOnly]': 'field().is_readonly()',
    '[required]': 'field().is_required()',
    '[attr.aria-invalid]': 'field().message() ? true : null',
    '[attr.aria-describedby]': "field().message() ? field().id + '-message' : null",
    '(blur)': 'field().Leave()',
  },
})
export class FieldInput {
  readonly field =
    input.required<
      Pick<Field<unknown>, 'id' | 'placeholder' | 'is_disabled' | 'is_readonly' | 'is_required' | 'message' | 'Leave'>
    >();
}
