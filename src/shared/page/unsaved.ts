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

/** Whether the member would lose something if this dialog closed, or if the whole page started again. */
export const holdsChanges = (within: HTMLElement = document.body): boolean =>
  guardedForms().some(({ element, isChanged }) => element !== within && within.contains(element) && isChanged());

/** The fields in which the member has typed or chosen something. */
let used = new WeakSet<EventTarget>();
document.addEventListener('input', ({ target }) => void (target && used.add(target)), { capture: true });

/** To be called once that was saved. */
export const forgetUse = (): void => void (used = new WeakSet());

/**
 * Whether the member has typed or chosen something on this page, in a `draft()` or not. Then nothing renews or restarts
 * it behind their back. Switches are saved at once, and searches stay anyway.
 */
export const isInUse = (): boolean =>
  holdsChanges() ||
  [...document.querySelectorAll<HTMLInputElement>('input:not([role=switch], [type=search]), textarea, select')].some(
    (field) => used.has(field) && field.value !== '',
  );
