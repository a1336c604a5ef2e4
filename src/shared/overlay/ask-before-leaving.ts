import { DestroyRef, ElementRef, inject, Injector } from '@angular/core';
import { Router } from '@angular/router';
import { PageFrame } from '../page/page-frame';
import { addGuardedForm, guardedForms } from '../page/unsaved';
import { DeleteConfirmOv, discardQuestion } from './delete-confirm-ov';
import { askBeforeClosing, askOnce, leaveAfterAsking } from './leave-after-asking';
import { dialogHost } from './modal-dialog';

/** What is in the form now, and what was last saved, both as text. */
interface Changes {
  now: () => string;
  saved: () => string;
  /** What is being saved; null if nothing is. */
  sent: () => string | null;
  /** See `GuardedForm`. */
  is_kept?: boolean;
  /** Shows again what was last saved. The form may stay open. */
  discard?: () => void;
}

/**
 * To be called before open forms are replaced on the same page, or before what they are about is deleted. Asks members if
 * they would lose something, and returns whether they agree. `which` is a selector, if only some forms are replaced.
 */
export async function mayReplaceForms(which = '*'): Promise<boolean> {
  for (const form of guardedForms().filter(({ element }) => element.matches(which))) {
    // A dialog that has just been closed took its form with it.
    if (guardedForms().includes(form) && !(await form.mayDiscard())) return false;
  }
  return true;
}

/**
 * To be called by a form whose changes are saved with a button: on a page, or in a dialog. While they are being saved,
 * members can leave, because `change()` tells them the result wherever they are. They are only asked about what they
 * have typed since.
 *
 * Returns the question itself, for whatever replaces only this form.
 */
export function askBeforeLeaving({ now, saved, sent, is_kept = false, discard }: Changes): () => Promise<boolean> {
  // Dialogs that don't belong to a page have none.
  const frame = inject(PageFrame, { optional: true });
  const isShown = (): boolean => frame?.isShown() ?? true;
  const dialog = dialogHost();

  /** What the member has agreed to lose. */
  let given_up: string | null = null;
  const isChanged = (): boolean => isShown() && now() !== (sent() ?? saved()) && now() !== given_up;

  const mayDiscard = askOnce(async () => {
    if (is_kept || !isChanged()) return true;
    const is_sure = (await dialog.Ask(DeleteConfirmOv, discardQuestion, { withclose: false })) === true;
    if (!is_sure) return false;
    if (discard) discard();
    else given_up = now();
    return true;
  });

  const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const ask = leaveAfterAsking(inject(Injector), isChanged, mayDiscard);
  const mayLeave = (stays: boolean): boolean => stays || is_kept || ask();
  const forget = addGuardedForm({ element, isChanged, is_kept, mayLeave, mayDiscard });
  // If the tab closes, not even what is being saved is sure to arrive.
  const forgetTab = askBeforeClosing(() => isShown() && now() !== saved());
  inject(DestroyRef).onDestroy(() => {
    forget();
    forgetTab();
  });
  return mayDiscard;
}

/**
 * To be called by a page that asks one question after another: a step back in the history then goes to the question
 * before, and only leaves the page at the first one.
 */
export function stepBackFirst(hasPrevious: () => boolean, goBack: () => void): void {
  const frame = inject(PageFrame);
  const router = inject(Router);
  const isStep = (): boolean => frame.isShown() && hasPrevious() && router.currentNavigation()?.trigger === 'popstate';
  const ask = leaveAfterAsking(inject(Injector), isStep, () => {
    goBack();
    return Promise.resolve(false);
  });
  const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const nothing = { isChanged: () => false, mayDiscard: () => Promise.resolve(true) };
  inject(DestroyRef).onDestroy(addGuardedForm({ element, mayLeave: (stays) => stays || ask(), ...nothing }));
}
