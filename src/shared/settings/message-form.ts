import { signal } from '@angular/core';
import { form, type SchemaPath, validateTree } from '@angular/forms/signals';

type Messages<Input> = { [Name in keyof Input]?: string };

/** A form that is looked at when it is sent. A message belongs to what it was said of: with the next letter it is gone. */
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

    /** Says what is wrong, and moves to the first of it. False: nothing is. */
    tell(said: Messages<Input>): boolean {
      told.set({ said, of: input() });
      const wrong = names.filter((name) => said[name]);
      for (const name of wrong) field(name)?.markAsTouched();
      const [first] = wrong;
      if (first) setTimeout(() => field(first)?.focusBoundControl()); // the field may just be coming
      return wrong.length > 0;
    },

    clear(): void {
      input.set(start);
      told.set({ said: {}, of: start });
      for (const name of names) field(name)?.reset();
    },
  };
}
