import { signal } from '@angular/core';
import { form, type SchemaPath, validateTree } from '@angular/forms/signals';
import { keepFocus } from '../page/return-focus';

type Messages<Input> = { [Name in keyof Input]?: string };

/** A form that is checked only when it is sent. An error message disappears as soon as its field is changed. */
export function messageForm<Input extends Record<string, string>>(start: Input) {
  const input = signal(start);
  const shown = signal<{ messages: Messages<Input>; sent: Input }>({ messages: {}, sent: start });
  const names = Object.keys(start) as (keyof Input & string)[];
  const fields = form(input, (path) =>
    validateTree(path as SchemaPath<Input>, ({ value, fieldTree }) =>
      names.flatMap((name) => {
        const { messages, sent } = shown();
        const message = messages[name];
        if (!message || sent[name] !== value()[name]) return [];
        return { kind: 'message', message, fieldTree: (fieldTree as typeof fields)[name] as never };
      }),
    ),
  );
  const field = (name: keyof Input & string) => (fields as unknown as Record<string, typeof fields>)[name]?.();

  let mayMoveFocus = (): boolean => true;

  function show(messages: Messages<Input>): boolean {
    shown.set({ messages, sent: input() });
    const wrong = names.filter((name) => messages[name]);
    for (const name of wrong) field(name)?.markAsTouched();
    const [first] = wrong;
    // The field may not be visible yet.
    if (first) setTimeout(() => mayMoveFocus() && field(first)?.focusBoundControl());
    return wrong.length > 0;
  }

  return {
    input,
    fields,

    /**
     * To be called when the form is sent, with the errors that are already known. Shows them and moves the focus to the
     * first one. Returns false if there are none.
     */
    tell(messages: Messages<Input>): boolean {
      mayMoveFocus = keepFocus();
      return show(messages);
    },

    /** Shows the errors that an answer names. The focus stays with members who are typing elsewhere by then. */
    refuse: show,

    /** Whether an answer may move the focus. */
    mayMoveFocus: () => mayMoveFocus(),

    clear(): void {
      input.set(start);
      shown.set({ messages: {}, sent: start });
      for (const name of names) field(name)?.reset();
    },
  };
}
