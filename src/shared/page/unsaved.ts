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
