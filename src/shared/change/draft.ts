import { DestroyRef, effect, ElementRef, inject, type Signal, signal, untracked } from '@angular/core';
import { type FieldTree, form, readonly, type SchemaPath, validateTree } from '@angular/forms/signals';
import type { HttpFailure, Once } from '../api/api';
import { onForget } from '../core/forget';
import { areDaysComplete } from '../forms/day-input';
import { focusWrong } from '../forms/focus-wrong';
import { formValue, type FormValue } from '../forms/form-value';
import { askBeforeLeaving } from '../overlay/ask-before-leaving';
import { keepFocus } from '../page/return-focus';
import { shownAccount } from '../session/api-session';
import { changedFields, isSame } from '../util/diff';
import { change, type ChangeOptions, type Done } from './change';

/** Messages by field. The one for `form` is about the whole. */
export type Messages<Input> = Readonly<Partial<Record<keyof Input | 'form', string>>>;

interface DraftOptions<Input, Answer, More> extends Pick<ChangeOptions<Input, Answer>, 'says' | 'reason'> {
  /** What the form begins with. It follows new data until the member changes something. */
  start: () => Input;
  /** Identifies the record that is edited. For another one, the form begins anew. The default is `keep`. */
  about?: () => unknown;
  /** Adjusts other values after the member has changed one. */
  follow?: (now: Input, before: Input) => Input;
  /** What is wrong. */
  check?: (input: Input) => Messages<Input>;
  /** Makes the calls, as in `change()`. `more` is what the page passes to `send()`. */
  send: (input: Input, once: Once, more: More) => Promise<Answer>;
  /** The messages for a refusal that belongs to fields. True if the page shows it in its own way. */
  refused?: (refusal: HttpFailure) => Messages<Input> | true;
  /** Whether this answer only asks for something more, such as a code. What was typed isn't saved yet then. */
  unfinished?: (answer: Answer) => boolean;
  /**
   * Under this name, what was typed is there again when the form is opened again, until the member signs out. Without
   * it, members are asked before they lose anything.
   */
  keep?: () => string;
}

export interface Draft<Input, Answer, More = void> extends FormValue<Input> {
  /** For `[formField]` and `[formRoot]`. */
  readonly fields: FieldTree<Input>;
  readonly busy: Signal<boolean>;
  /** Changes some values, as if the member had. */
  patch(changes: Partial<Input>): void;
  /** The message for a field or, without a name, for the whole. */
  problem(name?: keyof Input & string): string;
  /** Shows everything that is wrong, and returns whether nothing is. */
  check(): boolean;
  /** Checks and sends the form. Resolves with the answer, or with null if it wasn't saved; see `run` in `change()`. */
  send(more: More): Promise<Done<Answer> | null>;
  /** Asks the member if something would be lost. To be called before only this form is replaced. */
  mayDiscard(): Promise<boolean>;
}

/** What was typed in forms that `keep` it. */
const kept = new Map<string, object>();
onForget(() => kept.clear());

/**
 * A form that is sent with a button: what the member has typed, what is wrong with it, and how it is saved. Errors appear
 * once a changed field is left, or the form is sent. See docs/screens.md.
 */
export function draft<Input extends object, Answer, More = void>(
  options: DraftOptions<Input, Answer, More>,
): Draft<Input, Answer, More> {
  const { start, keep: name, follow = (now) => now, says, reason } = options;
  // What was typed for one account is never filled in for another.
  const keep = name && ((): string => `${shownAccount()} ${name()}`);
  const { about = keep, check = () => ({}), refused = () => ({}), unfinished = () => false } = options;
  const value = formValue(start, about);
  const tried = signal(false);
  /** What the service has refused. */
  const refusal = signal<{ input: object; messages: object }>({ input: {}, messages: {} });

  const messages = (): [name: string, message: string | undefined][] => {
    const now = value() as Record<string, unknown>;
    const before = refusal().input as Record<string, unknown>;
    // A message disappears when its field changes, and one about the whole with any change.
    const isOpen = (name: string): boolean => (name in now ? isSame(before[name], now[name]) : before === now);
    const open = Object.entries(refusal().messages).filter(([name]) => isOpen(name));
    return Object.entries({ ...check(value()), ...Object.fromEntries(open) });
  };
  const fields = form(value, (root) => {
    const path = root as SchemaPath<Input>;
    readonly(path, () => saving.busy());
    validateTree(path, () =>
      messages().flatMap(([name, message]) => {
        const state = field(name);
        if (!message || !(tried() || state?.dirty())) return [];
        return { kind: 'wrong', message, fieldTree: state?.fieldTree as never };
      }),
    );
  });
  /** The state of a field. A message for any other name is about the whole. */
  const field = (name: string) => (fields as unknown as Record<string, FieldTree<unknown> | undefined>)[name]?.();

  const destroy = inject(DestroyRef);
  const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const focus = focusWrong();
  let mayMoveFocus = (): boolean => true;
  let sent: Input;
  const saving = change({
    async send({ input, more }: { input: Input; more: More }, once): Promise<Answer> {
      const answer = await options.send((sent = input), once, more);
      // Here, because `run` doesn't end if the member is already leaving the page.
      if (unfinished(answer)) return answer;
      value.saved(input);
      if (keep && !value.changed()) kept.delete(keep());
      return answer;
    },
    says: ({ input }) => says(input),
    reason: reason && ((failure, { input }) => reason(failure, input)),
    refused(failure) {
      // The member has closed the dialog. So a message at a field would tell nobody.
      if (destroy.destroyed) return false;
      const messages = refused(failure);
      if (messages === true) return true;
      showAll();
      refusal.set({ input: sent, messages });
      const is_told = Object.values(messages).some(Boolean);
      if (is_told && mayMoveFocus()) focus();
      return is_told;
    },
  });

  const { set: put, reset } = value;
  const set = (next: Input): void => {
    // Also what was typed the last time, which isn't filled in yet if the page calls `patch()` at its start.
    if (keep) kept.set(keep(), { ...kept.get(keep()), ...changedFields(untracked(value), next) });
    put(next);
    // What was put back follows new data again.
    if (!keep && isSame(next, untracked(value.before))) value.saved();
    saving.clear();
  };
  /** Also called by `[formField]`. */
  const update = (next: (now: Input) => Input): void => {
    const before = untracked(value);
    set(follow(next(before), before));
  };
  const showAll = (): void => {
    tried.set(true);
    fields().markAsTouched();
  };
  /** Fields that weren't changed say nothing any more. They may belong to the next step of the form. */
  const showChanged = (): void => {
    tried.set(false);
    fields().reset();
  };
  const showWrong = (): boolean => {
    refusal.set({ input: {}, messages: {} });
    showAll();
    mayMoveFocus = keepFocus();
    // A day that is incomplete would be saved as none.
    const is_right = fields().valid() && areDaysComplete(host);
    if (is_right) showChanged();
    else focus();
    return is_right;
  };
  /** Nothing is typed any more. */
  const end = (): void => {
    if (keep) kept.delete(keep());
    saving.clear();
    showChanged();
  };
  if (keep)
    effect(() => {
      const typed = kept.get(keep());
      if (typed) untracked(() => set({ ...value(), ...typed }));
    });

  const discard = (): void => {
    reset();
    end();
  };

  return Object.assign(value, {
    fields,
    busy: saving.busy,
    set,
    update,
    patch: (changes: Partial<Input>): void => update((now) => ({ ...now, ...changes })),
    reset: discard,
    problem(name?: string): string {
      const state = name ? field(name) : fields();
      const is_shown = name ? state?.touched() : tried();
      // Always read the message about saving: if no template does, it becomes a toast.
      return (!name && saving.problem()) || (is_shown && state?.errors()[0]?.message) || '';
    },
    check: showWrong,
    async send(more: More): Promise<Done<Answer> | null> {
      if (!showWrong()) return null;
      const answer = await saving.run({ input: value(), more });
      // What was typed meanwhile isn't saved yet.
      if (answer !== null && !value.changed()) end();
      return answer;
    },
    mayDiscard: askBeforeLeaving({
      now: () => JSON.stringify(value()),
      saved: () => JSON.stringify(value.before()),
      sent: () => (saving.busy() ? JSON.stringify(sent) : null),
      is_kept: Boolean(keep),
      discard,
    }),
  });
}
