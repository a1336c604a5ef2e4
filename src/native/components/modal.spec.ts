/*
 * Opens real dialogs in the test document and checks their buttons, events and markup. The content
 * is added only after the sanitizer has been imported, so a test waits with `shown` before it
 * looks at the dialog.
 */
import { expect, it, vi } from 'vitest';
import { ShowModal } from './modal';

// Fills the method in only where the test document lacks it.
HTMLDialogElement.prototype.showModal ??= () => undefined;

const labels = () => [...document.querySelectorAll('dialog button')].map(({ textContent }) => textContent);
const shown = (text: string) => vi.waitFor(() => expect(document.querySelector('dialog')?.textContent).toContain(text));

// Null leaves a button out, while undefined or an empty label gets the default text.
it.each([
  [null, undefined, ['Cancel']],
  ['', null, ['OK']],
  ['Go', 'Stay', ['Stay', 'Go']],
])('with the labels %s and %s has the buttons %s', async (confirm, cancel, expected) => {
  const modal = ShowModal('<h2>Text</h2>', confirm, cancel);
  await shown('Text');
  expect(labels()).toEqual(expected);
  modal.close();
  expect(labels()).toEqual([]);
});

it('reports every press until its caller closes it, and runs no scripts', async () => {
  const modal = ShowModal('<b>Bold</b><img src=x onerror=alert(1)>');
  const pressed = vi.fn();
  const off = modal.onOk(pressed);
  await shown('Bold');
  expect(document.querySelector('dialog')?.innerHTML).not.toContain('onerror');
  // The confirm button is appended after the cancel button, so it is the last.
  const ok = document.querySelector<HTMLElement>('dialog button:last-child');
  ok?.click();
  off();
  off();
  ok?.click();
  expect(pressed).toHaveBeenCalledOnce();
  modal.close();
  expect(() => modal.onOk(pressed)).toThrow('Cannot subscribe to a completed Event.');
});
