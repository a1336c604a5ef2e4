/** A form, or a dialog, that asks before what was typed is lost. */
interface GuardedForm {
  element: HTMLElement;
  isChanged(): boolean;
  /** What was typed is there again when the form is opened again, so it can close without a question. */
  is_kept?: boolean;
  /** Returns false to cancel the navigation. If it stays on the page, only dialogs can close. */
  mayLeave(stays: boolean): boolean;
  /** Asks the member if anything would be lost. */
  mayDiscard(): Promise<boolean>;
}

const forms = new Set<GuardedForm>();

/** Adds a form, and returns a function that removes it again. `askBeforeLeaving` does both. */
export function addGuardedForm(form: GuardedForm): () => void {
  forms.add(form);
  return () => void forms.delete(form);
}

/** Those on the page and in its dialogs, the newest first: a dialog's question must not close the dialog. */
export const guardedForms = (): GuardedForm[] => [...forms].reverse();

/** Whether the member would lose something if this dialog closed. */
export const holdsChanges = (dialog: HTMLElement): boolean =>
  guardedForms().some(
    ({ element, is_kept, isChanged }) => !is_kept && element !== dialog && dialog.contains(element) && isChanged(),
  );

/** Switches are saved at once. Searches and the sliders of charts only choose what is shown. */
const fields = 'input:not([role=switch], [type=search], qf-chart *), textarea, select';

const isBox = ({ type }: HTMLInputElement): boolean => type === 'checkbox' || type === 'radio';

/** What fields showed just before the last key. Date pickers and autofill have none, so it is also noted at the focus. */
const shown = new WeakMap<EventTarget, string>();
/** What fields showed before the member changed them. */
let before = new WeakMap<EventTarget, string | boolean>();
const listen = (type: 'focusin' | 'beforeinput' | 'input', note: (field: HTMLInputElement) => void): void =>
  document.addEventListener(type, ({ target }) => note(target as HTMLInputElement), { capture: true });
for (const type of ['focusin', 'beforeinput'] as const) listen(type, (field) => void shown.set(field, field.value));
listen('input', (field) => {
  if (!before.has(field)) before.set(field, isBox(field) ? !field.checked : (shown.get(field) ?? ''));
});

/** To be called once what the member has typed was saved, or is about to be replaced. */
export const forgetUse = (): void => void (before = new WeakMap());

/**
 * Something is unsaved if a form says so, or if a field doesn't show what it did when the member came to it. Then nothing
 * replaces it behind their back: new data and a new day replace the page and its dialogs, another account everything.
 */
export const isInUse = (replaced = 'page-frame, [role=dialog]'): boolean =>
  [...document.querySelectorAll(replaced)].some(
    (part) =>
      guardedForms().some(({ element, isChanged }) => part.contains(element) && isChanged()) ||
      [...part.querySelectorAll<HTMLInputElement>(fields)].some(
        (field) => before.has(field) && before.get(field) !== (isBox(field) ? field.checked : field.value),
      ),
  );
