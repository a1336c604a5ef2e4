import { signal } from '@angular/core';
import { form, type SchemaPath, validateTree } from '@angular/forms/signals';

type Messages<Input> = { [Name in keyof Input]?: string };

/** A form that is checked only when it is sent. An error message disappears as soon as its field is changed. */
export function messageForm<Input extends Record<string, string>>(start: Input) {
  const input = signal(start);
  const told = signal<{ said: Messages<Input>; of: Input }>({ said: {}, of: start });
  const names = Object.keys(start) as (keyof Input & string)[];
  const fields = form(input, (path) =>
    validateTree(path as SchemaPath<Input>, ({ value, fieldTree }) =>
      names.flatMap((name) => {
        const { said, of } = told();
        const message = said[name];
        if (!message || of[name] !== value()[name]) return [];
        return { kind: 'told', message, fieldTree: (fieldTree as typeof fields)[name] as never };
      }),
    ),
  );
  const field = (name: keyof Input & string) => (fields as unknown as Record<string, typeof fields>)[name]?.();

  return {
    input,
    fields,

    /** Shows the errors and moves the focus to the first one. Returns false if there are none. */
    tell(said: Messages<Input>): boolean {
      told.set({ said, of: input() });
      const wrong = names.filter((name) => said[name]);
      for (const name of wrong) field(name)?.markAsTouched();
      const [first] = wrong;
      if (first) setTimeout(() => field(first)?.focusBoundControl()); // the field may not be visible yet
      return wrong.length > 0;
    },

    clear(): void {
      input.set(start);
      told.set({ said: {}, of: start });
      for (const name of names) field(name)?.reset();
    },
  };
}
