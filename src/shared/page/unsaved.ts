/** A form, or a dialog, that asks before what was typed is lost. */
interface GuardedForm {
  element: HTMLElement;
  isChanged(): boolean;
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

const typed_in = new WeakSet<EventTarget>();
document.addEventListener('input', ({ target }) => void (target && typed_in.add(target)), { capture: true });

/** A switch takes effect at once, so it holds nothing that could be lost. */
const fields = 'input:not([role=switch]), textarea, select, [contenteditable]';

/**
 * The fields whose text a dialog would lose. Choices, passwords, codes and phone numbers are quickly repeated, and fields
 * outside of a form are saved at once.
 */
const quick = ['[type=radio]', '[type=checkbox]', '[type=range]', '[type=password]', '[type=tel]', 'input-split *'];
const texts = `form :is(textarea, input:not(${quick.join()}))`;

const isTyped = (within: ParentNode, selector: string): boolean =>
  [...within.querySelectorAll<HTMLElement & { value?: string }>(selector)].some(
    (field) => typed_in.has(field) && (field.value ?? field.textContent) !== '',
  );

/**
 * Whether the member would lose something if the page started again. A form that was sent holds nothing: it has
 * disappeared, or is empty again.
 */
export const holdsInput = (): boolean => guardedForms().some((form) => form.isChanged()) || isTyped(document, fields);

/** Whether the member would lose something if this dialog closed. It asks about the forms in it, too. */
export const holdsText = (dialog: HTMLElement): boolean =>
  guardedForms().some(({ element, isChanged }) => element !== dialog && dialog.contains(element) && isChanged()) ||
  isTyped(dialog, texts);
