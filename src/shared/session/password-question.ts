import { signal } from '@angular/core';

/** Set while a call waits for the member to type the password. It is called with whether they did. */
export const password_question = signal<((typed: boolean) => void) | null>(null);

let asking: Promise<boolean> | null = null;

/** Some changes need the password. However many calls wait for it, the member is asked once. */
export function askPassword(): Promise<boolean> {
  asking ??= new Promise<boolean>((resolve) => password_question.set(resolve)).finally(() => {
    asking = null;
    password_question.set(null);
  });
  return asking;
}
