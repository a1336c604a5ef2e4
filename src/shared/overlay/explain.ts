import type { ngModalDialog } from './modal-dialog';

/** Explains how something works, in a few points. They may contain markup. */
export async function explain(host: ngModalDialog, title: string, points: readonly string[]): Promise<void> {
  const { DeleteConfirmOv } = await import('./delete-confirm-ov');
  const content = `<ul>${points.map((point) => `<li>${point}</li>`).join('')}</ul>`;
  await host.Ask(DeleteConfirmOv, { title, content, hideDeleteBtn: true, keepBtnText: 'Got it' });
}
